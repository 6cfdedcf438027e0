import { settings } from '@/core/settings'

export interface CatalogModule {
  [key: string]: string | CatalogModule
}

/** Whether a setting has this name. Texts refer to settings as `%billingEmail%`. */
const isSetting = (name: string): name is keyof typeof settings => name in settings

/** Escapes a value for the message formatter, in which `@`, `{` and `|` have a meaning. */
const literal = (value: unknown) => `{'${String(value).replace(/[\\']/g, '\\$&')}'}`

const fillText = (text: string) =>
  text.replace(/%(\w+)%/g, (mark, name: string) => (isSetting(name) ? literal(settings[name]) : mark))

/** Returns a catalog with the deployment's settings filled into its texts. */
export const fillSettings = (catalog: CatalogModule): CatalogModule =>
  Object.fromEntries(
    Object.entries(catalog).map(([key, value]) => [
      key,
      typeof value === 'string' ? fillText(value) : fillSettings(value),
    ]),
  )
