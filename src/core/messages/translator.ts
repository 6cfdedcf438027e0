import { createI18n, type LocaleMessageValue } from 'vue-i18n'
import ownTexts from '@/locales/en/portal.json'
import { fillSettings, type CatalogModule } from './fillSettings'
import { defaultLocale, matchLocale } from './locales'

/** The key of a text: its namespace and its path in the catalog. */
export type MessageKey = `${string}.${string}`

type Catalogs = Record<string, (() => Promise<CatalogModule>) | undefined>

/** The portal's message formatter. Components get `t` from `useI18n()`, other code gets it from here. */
export const translator = createI18n({
  legacy: false,
  globalInjection: false,
  locale: defaultLocale,
  fallbackLocale: defaultLocale,
  missingWarn: false,
  fallbackWarn: false,
  // These English texts are bundled, so that the portal can report errors even if no catalog can be loaded.
  messages: { [defaultLocale]: { portal: fillSettings(ownTexts) } } as Record<
    string,
    Record<string, LocaleMessageValue>
  >,
  datetimeFormats: {
    en: {
      short: { year: 'numeric', month: '2-digit', day: '2-digit' },
      long: { year: 'numeric', month: 'long', day: '2-digit', hour: '2-digit', minute: '2-digit' },
      dateOnly: { year: 'numeric', month: 'long', day: 'numeric' },
      timeOnly: { hour: '2-digit', minute: '2-digit', second: '2-digit' },
    },
  },
  numberFormats: {
    en: {
      currency: { style: 'currency', currency: 'USD', minimumFractionDigits: 2 },
      decimal: { style: 'decimal', minimumFractionDigits: 2 },
      percent: { style: 'percent', minimumFractionDigits: 0 },
    },
  },
})

export const currentLocale = () => translator.global.locale.value

/** Sets the current locale to the best match for a code. Doesn't load its texts. */
export function applyLocale(code: string): string {
  const locale = matchLocale(code) ?? defaultLocale
  translator.global.locale.value = locale
  return locale
}

// Import the catalogs in two steps, so that the page's first script lists the languages and not every catalog.
const languages = import.meta.glob<Catalogs>('../../locales/*/index.ts', { import: 'default' })

async function addCatalog(locale: string, namespace: string) {
  const catalogs = await languages[`../../locales/${locale}/index.ts`]?.()
  const load = catalogs?.[`./${namespace}.json`]
  // Texts that a language lacks are shown in English.
  if (!load && locale !== defaultLocale) return
  if (!load) throw new Error('There is no such catalog')
  translator.global.mergeLocaleMessage(locale, { [namespace]: fillSettings(await load()) })
}

const loadedNamespaces = new Map([[`${defaultLocale}:portal`, Promise.resolve()]])

/** Loads a namespace's texts in one language, once. If that fails, the texts are in English until the next attempt. */
export function loadNamespace(locale: string, namespace: string): Promise<void> {
  const key = `${locale}:${namespace}`
  const loading =
    loadedNamespaces.get(key) ??
    addCatalog(locale, namespace).catch((error: unknown) => {
      loadedNamespaces.delete(key)
      console.warn(`[i18n] Failed to load namespace "${namespace}" for locale "${locale}"`, error)
    })
  loadedNamespaces.set(key, loading)
  return loading
}

/**
 * Loads namespaces in the current language and in English, which replaces missing texts. Returns false if a namespace
 * couldn't be loaded in either language: the customer would see keys instead of texts.
 */
export async function loadNamespaces(namespaces: string[]): Promise<boolean> {
  const locales = [...new Set([currentLocale(), defaultLocale])]
  await Promise.all(locales.flatMap(locale => namespaces.map(namespace => loadNamespace(locale, namespace))))
  return namespaces.every(name => locales.some(locale => name in translator.global.getLocaleMessage(locale)))
}

export const commonNamespaces = ['common', 'portal']

export const loadCommonNamespace = () => loadNamespaces(commonNamespaces)
