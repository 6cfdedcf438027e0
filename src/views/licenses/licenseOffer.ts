import { maybe, must, readAs, tableOf, type Read } from '@/core/api/readAs'

/** The provider's answer to `GET /licenses/order`. */
export const licenseOffer = {
  currencySymbol: '',
  /** The monthly prices by package id. A package on sale may have an empty price. */
  packageCosts: must(tableOf('')),
  serviceTypes: must(tableOf({ services_name: '', services_category: '' })),
  /** By category id. The name may be missing. */
  serviceCategories: tableOf({ category_tag: '', category_name: '' }),
}

export interface LicensePackage {
  id: string
  name: string
  /** The monthly price, if known. */
  cost?: number
}

/** A kind of licensed software. Its tag is part of the order's URL. */
export interface LicenseType {
  tag: string
  /** Empty if the provider sends neither a name nor a tag. */
  name: string
  packages: LicensePackage[]
}

export interface LicenseOrder {
  tos: boolean
  /** In months. */
  frequency: number
  comment: string
  coupon: string
  ip: string
  /** The package's id. */
  package: string
}

const without = (name: string, text: string) => {
  const start = name.toLowerCase().indexOf(text.toLowerCase())
  return start < 0 ? name : name.slice(0, start) + name.slice(start + text.length)
}

/** Functions that turn the provider's package names into those that customers see, by the type's tag. */
const packageNames: Record<string, ((name: string, id: string) => string) | undefined> = {
  litespeed: name => without(name, 'LiteSpeed '),
  directadmin: name => without(name, 'DirectAdmin '),
  parallels: name => without(name, 'Plesk v12 '),
  cpanel: (name, id) => (id === '10682' ? `${name} Server` : `${without(name, 'Cloud ')} VPS`),
  softaculous: (name, id) => (id === '5006' ? `${name} Server (External)` : `${name} (External)`),
}

/** Names by tag, for types that the provider sends without a name. */
const typeNames: Record<string, string | undefined> = {
  cpanel: 'cPanel',
  directadmin: 'DirectAdmin',
  litespeed: 'LiteSpeed',
  parallels: 'Plesk',
  softaculous: 'Softaculous',
}

/** Returns the licence types on sale with their packages. Categories with the same tag form one type. */
export function licenseTypesOf({ packageCosts, serviceTypes, serviceCategories }: Read<typeof licenseOffer>) {
  const types = new Map<string, LicenseType>()
  const typeOf = (category: string) => {
    const { category_tag = '', category_name = '' } = serviceCategories[category] ?? {}
    // The order's URL needs a tag. A category without one uses its id instead.
    const tag = category_tag || category || 'other'
    const type = types.get(tag) ?? {
      tag,
      name: category_name || (typeNames[category_tag] ?? category_tag),
      packages: [],
    }
    types.set(tag, type)
    return type
  }
  Object.keys(serviceCategories).forEach(typeOf)
  for (const [id, { services_name: name, services_category }] of Object.entries(serviceTypes)) {
    // Packages that aren't in the price list aren't on sale.
    if (!(id in packageCosts)) continue
    const { tag, packages } = typeOf(services_category)
    packages.push({
      id,
      name: packageNames[tag]?.(name, id) ?? name,
      cost: readAs(maybe(0), packageCosts[id]),
    })
  }
  return [...types.values()].filter(({ packages }) => packages.length)
}
