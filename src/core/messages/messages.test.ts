import { beforeEach, describe, expect, it, vi } from 'vitest'
import { settings } from '@/core/settings'
import { matchLocale, normalizeLocale, resolveLocale, supportedLocales } from './locales'
import { applyLocale, loadNamespace, loadNamespaces, translator } from './translator'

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
  ])('for the setting %j is %s', (setting, locale) => expect(resolveLocale(setting)).toBe(locale))

  it('is English if the browser prefers no supported language', () => {
    browserPrefers('xx')
    expect(resolveLocale()).toBe('en')
    expect(normalizeLocale(' ZH_cn ')).toBe('zh-cn')
    expect(matchLocale('')).toBeUndefined()
    expect(supportedLocales).toHaveLength(102)
  })
})

describe('texts', () => {
  const { t } = translator.global

  it('are in English if the language lacks them, also in their plural forms', async () => {
    await loadNamespace('en', 'dashboard')
    await loadNamespace('zu', 'nothing')
    expect(console.warn).not.toHaveBeenCalled()
    applyLocale('zu')
    expect([0, 1, 5].map(count => t('dashboard.serviceCount', count))).toEqual([
      'No active services',
      '1 active service',
      '5 active services',
    ])
    applyLocale('en')
  })

  it('can contain settings whose values include @, { and |', async () => {
    vi.spyOn(settings, 'companyName', 'get').mockReturnValue("Web@Home {x} | L'Hôte \\ Ltd")
    await loadNamespace('en', 'login')
    expect(t('login.home.copyright', { year: 2027 })).toBe("© 2027 Web@Home {x} | L'Hôte \\ Ltd")
  })

  it('are reported as missing if no language has them', async () => {
    expect(await loadNamespaces(['dashboard', 'login'])).toBe(true)
    expect(await loadNamespaces(['dashboard', 'nothing'])).toBe(false)
  })
})
