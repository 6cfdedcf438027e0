import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { baseCompile } from '@intlify/message-compiler'
import { expect, it } from 'vitest'
import type { CatalogModule } from '@/core/messages/translator'
import { settings } from '@/core/settings'

// Read from disk: thousands of catalogs would take the bundler long.
const files = readdirSync(import.meta.dirname, { recursive: true, encoding: 'utf8' }).filter(name =>
  name.endsWith('.json'),
)

function* textsOf(catalog: CatalogModule, path: string): Generator<[key: string, text: string]> {
  for (const [key, value] of Object.entries(catalog)) {
    if (typeof value === 'string') yield [`${path} ${key}`, value]
    else yield* textsOf(value, `${path} ${key}`)
  }
}

/** A bare "@", "{" or "|" breaks a text only when it is shown. */
function faultsOf(text: string) {
  const faults: string[] = []
  if (/[@{|}]/.test(text)) baseCompile(text, { onError: ({ message }) => faults.push(message) })
  const unknown = [...text.matchAll(/%(\w+)%/g)].filter(([, name = '']) => !(name in settings))
  return [...faults, ...unknown.map(([name]) => `${name} is no setting`)]
}

it('the texts of every catalog are well formed', () => {
  const faults = files.flatMap(file =>
    [...textsOf(JSON.parse(readFileSync(join(import.meta.dirname, file), 'utf8')) as CatalogModule, file)]
      .map(([key, text]) => `${key}: ${faultsOf(text).join(', ')}`)
      .filter(line => !line.endsWith(': ')),
  )
  expect(faults).toEqual([])
})
