import { readFileSync } from 'node:fs'
import type { IncomingMessage } from 'node:http'

const example = readFileSync(`${import.meta.dirname}/../docs/nginx.conf`, 'utf8')
const rules = [...example.matchAll(/"~(\*?)(.+)" ([01]);/g)].map(([, anyCase, rule = '', verdict]) => ({
  rule: new RegExp(rule, anyCase && 'i'),
  isHanded: verdict === '1',
}))

/** Whether a request goes to the panel, not to the portal. The first matching rule of docs/nginx.conf decides. */
export function isForPanel({ method, url, headers }: Pick<IncomingMessage, 'method' | 'url' | 'headers'>) {
  const request = [method, url, headers['sec-fetch-site'], headers.accept].join(' ')
  return rules.find(({ rule }) => rule.test(request))?.isHanded ?? false
}
