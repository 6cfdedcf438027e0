import { maybe, must, readAs, tableOf, type Read } from '@/core/api/readAs'

/** What the provider answers for an order. */
export const licenseOffer = {
  currencySymbol: '',
  /** The monthly price by package; one that is missing keeps its place. */
  packageCosts: must(tableOf('')),
  serviceTypes: must(tableOf({ services_name: '', services_category: '' })),
  /** By category; a name of its own is not promised. */
  serviceCategories: tableOf({ category_tag: '', category_name: '' }),
}

export interface LicensePackage {
  id: string
  name: string
  /** A month's price, if the provider tells it. */
  cost?: number
}

/** A kind of software; its tag stands in the order's address. */
export interface LicenseType {
  tag: string
  /** Empty where the provider tells nothing of the kind. */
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
  /** A package's id. */
  package: string
}

const without = (name: string, text: string) => {
  const start = name.toLowerCase().indexOf(text.toLowerCase())
  return start < 0 ? name : name.slice(0, start) + name.slice(start + text.length)
}

/** The kinds name their packages in ways of their own. */
const packageNames: Record<string, ((name: string, id: string) => string) | undefined> = {
  litespeed: name => without(name, 'LiteSpeed '),
  directadmin: name => without(name, 'DirectAdmin '),
  parallels: name => without(name, 'Plesk v12 '),
  cpanel: (name, id) => (id === '10682' ? `${name} Server` : `${without(name, 'Cloud ')} VPS`),
  softaculous: (name, id) => (id === '5006' ? `${name} Server (External)` : `${name} (External)`),
}

/** What people call a kind whose name the provider leaves out. */
const typeNames: Record<string, string | undefined> = {
  cpanel: 'cPanel',
  directadmin: 'DirectAdmin',
  litespeed: 'LiteSpeed',
  parallels: 'Plesk',
  softaculous: 'Softaculous',
}

/** The kinds of licence on sale, each with its packages. Categories of one tag are one kind. */
export function licenseTypesOf({ packageCosts, serviceTypes, serviceCategories }: Read<typeof licenseOffer>) {
  const types = new Map<string, LicenseType>()
  const typeOf = (category: string) => {
    const { category_tag = '', category_name = '' } = serviceCategories[category] ?? {}
    // Without a tag the category has an address all the same.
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
    // What has no place among the prices isn't on sale.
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
