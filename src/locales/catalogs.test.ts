import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { baseCompile } from '@intlify/message-compiler'
import { describe, expect, it } from 'vitest'
import type { CatalogModule } from '@/core/messages/fillSettings'
import { settings } from '@/core/settings'
import { exceptionOf, untranslated, withFurtherKeys, withOlderKeys } from './catalogExceptions'
import { joiners, languageRules } from './languageRules'

type Texts = Map<string, string>

const namespaces = readdirSync(join(import.meta.dirname, 'en')).filter(name => name.endsWith('.json'))
const languages = readdirSync(import.meta.dirname).filter(name => !name.includes('.') && name !== 'en')

// Read the files from disk, since importing thousands of catalogs would be slow.
function textsOf(language: string): Texts {
  const texts: Texts = new Map()
  const add = (catalog: CatalogModule, path: string) => {
    for (const [key, value] of Object.entries(catalog)) {
      if (typeof value === 'string') texts.set(`${path}.${key}`, value)
      else add(value, `${path}.${key}`)
    }
  }
  for (const file of namespaces) {
    const path = join(import.meta.dirname, language, file)
    if (existsSync(path))
      add(JSON.parse(readFileSync(path, 'utf8')) as CatalogModule, file.replace('.json', ''))
  }
  return texts
}

const english = textsOf('en')

/** Finds faults in a single text, such as a bare "@", "{" or "|", which fails only when the text is shown. */
function* formFaults(key: string, text: string): Generator<string> {
  if (/[@{|}]/.test(text)) {
    const faults: string[] = []
    baseCompile(text, { onError: ({ message }) => faults.push(message) })
    yield* faults
  }
  for (const [mark, name = ''] of text.matchAll(/%(\w+)%/g))
    if (!(name in settings)) yield `${mark} is no setting`
  if (text.includes('|') !== (key === 'dashboard.serviceCount')) yield 'a | parts forms'
  if (text !== text.normalize('NFC')) yield 'not in the normal form of Unicode'
  if (text.trim() !== text || /\s{2}|[^\S ]|<\/?\w|&\w+;|…/.test(text)) yield 'odd blanks, markup or dots'
}

const placeholdersOf = (text: string) => (text.match(/\{[^}]+\}|%\w+%/g) ?? []).sort().join(' ')

/** Returns the English text, without the "@" before a price if the translation has a word instead. */
const withAtOf = (key: string, text: string, original: string) =>
  key === 'domains.order.renewAt' && !text.includes("{'@'}") ? original.replace("{'@'}", '') : original

const marks = { colon: /[:：]$/, question: /[?？؟;՞፧]$/, stop: /[.。۔।።։។။]$/ }
function closingOf(text: string) {
  const end = text.replace(/["”»」)）]+$/, '')
  if (end.endsWith('...')) return 'none'
  return Object.entries(marks).find(([, mark]) => mark.test(end))?.[0] ?? 'none'
}

const letters = (script: string) =>
  script === 'Japanese'
    ? /[\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}]/u
    : new RegExp(`\\p{Script=${script}}`, 'u')

/** Finds faults in a translation by comparing it with the English text. */
function* translationFaults(language: string, text: string, original: string): Generator<string> {
  const { script = 'Latin', forbidden, stop } = languageRules[language] ?? {}
  if (placeholdersOf(text) !== placeholdersOf(original)) yield `has not the placeholders of "${original}"`

  const joined = joiners[language]
  if (/\p{Cf}/u.test(joined ? text.replace(joined, '') : text)) yield 'an invisible character'
  // Names, technical terms and placeholders are in Latin letters in every language.
  const own = text.replace(/\{[^}]*\}|%\w+%/g, '')
  const foreign = (own.match(/(?!\p{Script=Latin}|\p{Script=Common})\p{L}/gu) ?? []).find(
    letter => !letters(script).test(letter),
  )
  if (foreign) yield `the letter ${foreign} is of another script`
  const [slip] = forbidden?.exec(own) ?? []
  if (slip) yield `"${slip}" is not written so in this language`

  const [expected, found] = [closingOf(original), closingOf(text)]
  const isSame = found === expected || (expected === 'stop' && found === stop)
  if (!isSame && !(language === 'hy' && text.includes('՞'))) yield `ends with ${found}, not with ${expected}`
}

const report = (texts: Texts, faultsOf: (key: string, text: string) => Iterable<string>, language = 'en') =>
  [...texts].flatMap(([key, text]) =>
    [...faultsOf(key, text)]
      .filter(fault => !exceptionOf(language, key, fault))
      .map(fault => `${key}: ${fault}: ${text}`),
  )

it('the English texts are well formed', () => expect(report(english, formFaults)).toEqual([]))

describe.each(languages)('the texts in %s', language => {
  const texts = textsOf(language)

  it('have the same keys as the English ones, in the same order', () => {
    const own = [...texts.keys()].filter(key => english.has(key) || !withFurtherKeys.includes(language))
    const isNew = (key: string) => untranslated.some(part => `.${key}.`.includes(`.${part}.`))
    const mayLack = (key: string) => withOlderKeys.includes(language) || isNew(key)
    const wanted = [...english.keys()].filter(key => texts.has(key) || !mayLack(key))
    expect(own).toEqual(wanted)
    expect(existsSync(join(import.meta.dirname, language, 'index.ts'))).toBe(true)
  })

  it('keep placeholders and punctuation, and use the letters of the language', () => {
    const faults = report(
      texts,
      function* (key, text) {
        yield* formFaults(key, text)
        const original = english.get(key)
        if (original) yield* translationFaults(language, text, withAtOf(key, text, original))
      },
      language,
    )
    expect(faults).toEqual([])
    const { script = 'Latin' } = languageRules[language] ?? {}
    const own = [...texts.values()].filter(text => letters(script).test(text))
    expect(own.length).toBeGreaterThan(texts.size * 0.9)
  })
})
