import { must, tableOf } from '@/core/api/readAs'

/** What the provider answers for an order. */
export const licenseOffer = {
  currencySymbol: '',
  /** The monthly price by package. */
  packageCosts: must(tableOf(must(0))),
  serviceTypes: must(tableOf({ services_name: '', services_category: must('') })),
  /** By category; a name of its own is not promised. */
  serviceCategories: must(tableOf({ category_tag: must(''), category_name: '' })),
}

export interface LicensePackage {
  id: string
  name: string
  /** A month's price. */
  cost: number
}

/** A kind of software; its tag stands in the order's address. */
export interface LicenseType {
  tag: string
  name: string
  packages: LicensePackage[]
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

/** The kinds of licence that can be ordered, each with its packages. Categories of one tag are one kind. */
export function licenseTypesOf({ packageCosts, serviceTypes, serviceCategories }: typeof licenseOffer) {
  const types = new Map<string, LicenseType>()
  for (const { category_tag: tag, category_name } of Object.values(serviceCategories)) {
    if (!types.has(tag)) types.set(tag, { tag, name: category_name || (typeNames[tag] ?? tag), packages: [] })
  }
  for (const [id, { services_name: name, services_category }] of Object.entries(serviceTypes)) {
    const tag = serviceCategories[services_category]?.category_tag ?? ''
    const cost = packageCosts[id]
    // Without a price nothing can be sold.
    if (cost !== undefined)
      types.get(tag)?.packages.push({ id, name: packageNames[tag]?.(name, id) ?? name, cost })
  }
  return [...types.values()].filter(({ packages }) => packages.length)
}
