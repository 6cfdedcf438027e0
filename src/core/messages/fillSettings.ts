import { settings } from '@/core/settings'

export interface CatalogModule {
  [key: string]: string | CatalogModule
}

/** The settings that texts name between per cent signs: `%billingEmail%`. */
const isSetting = (name: string): name is keyof typeof settings => name in settings

/** A value as the formatter takes it literally: it would read its `@`, `{` and `|` as signs of its own. */
const literal = (value: unknown) => `{'${String(value).replace(/[\\']/g, '\\$&')}'}`

const fillText = (text: string) =>
  text.replace(/%(\w+)%/g, (mark, name: string) => (isSetting(name) ? literal(settings[name]) : mark))

/** A catalog with the deployment's own names and addresses in its texts. */
export const fillSettings = (catalog: CatalogModule): CatalogModule =>
  Object.fromEntries(
    Object.entries(catalog).map(([key, value]) => [
      key,
      typeof value === 'string' ? fillText(value) : fillSettings(value),
    ]),
  )
