import { baseCompile } from '@intlify/message-compiler'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { matchLocale, normalizeLocale, resolveLocale, supportedLocales } from './locales'
import { applyLocale, loadNamespace, translator, type CatalogModule } from './translator'

const browserPrefers = (...languages: string[]) =>
  vi.spyOn(navigator, 'languages', 'get').mockReturnValue(languages)

describe('the language', () => {
  beforeEach(() => {
    browserPrefers('xx-YY', 'de-DE')
  })

  it.each([
    ['pt_BR', 'pt'],
    [' AUTO ', 'de'],
    [undefined, 'de'],
    ['', 'de'],
    ['xx', 'en'],
    ['ckb', 'ckb'],
  ])('of the setting %j is %s', (setting, locale) => expect(resolveLocale(setting)).toBe(locale))

  it('is English where the browser prefers nothing that we speak', () => {
    browserPrefers('xx')
    expect(resolveLocale()).toBe('en')
    expect(normalizeLocale(' ZH_cn ')).toBe('zh-cn')
    expect(matchLocale('')).toBeUndefined()
    expect(supportedLocales).toHaveLength(102)
  })
})

describe('texts', () => {
  const { t } = translator.global

  it('show in English where the language lacks them, and count in three forms', async () => {
    await loadNamespace('en', 'dashboard')
    await loadNamespace('zu', 'dashboard')
    expect(console.warn).toHaveBeenCalledWith(
      '[i18n] Failed to load namespace "dashboard" for locale "zu"',
      expect.anything(),
    )
    applyLocale('zu')
    expect([0, 1, 5].map(count => t('dashboard.serviceCount', count))).toEqual([
      'No active services',
      '1 active service',
      '5 active services',
    ])
    applyLocale('en')
  })

  // A bare "@", "{" or "|" breaks a text only when it is shown.
  it('of every catalog are well formed', async () => {
    const files = import.meta.glob<CatalogModule>(['../../locales/*/*.ts', '!**/index.ts'], {
      import: 'default',
    })
    const faults: string[] = []
    const compile = (name: string, text: string | CatalogModule): void => {
      if (typeof text !== 'string') {
        Object.entries(text).forEach(([key, value]) => compile(`${name} ${key}`, value))
        return
      }
      baseCompile(text, { onError: ({ message }) => faults.push(`${name}: ${message}`) })
    }
    for (const [file, load] of Object.entries(files)) compile(file, await load())
    expect(faults).toEqual([])
  })
})
