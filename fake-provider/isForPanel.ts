import { readFileSync } from 'node:fs'
import type { IncomingMessage } from 'node:http'

const example = readFileSync(`${import.meta.dirname}/../docs/nginx.conf`, 'utf8')
const rules = [...example.matchAll(/"~(.+)" 1;/g)].map(([, rule = '']) => new RegExp(rule))

/** Whether the panel answers on an address that it shares with the portal's pages: as the example for nginx has it. */
export function isForPanel({ method, url, headers }: Pick<IncomingMessage, 'method' | 'url' | 'headers'>) {
  const request = [method, url, headers['sec-fetch-site'], headers.accept].join(' ')
  return rules.some(rule => rule.test(request))
}
