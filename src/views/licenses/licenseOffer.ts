import type { ServiceType } from '@/core/services/serviceDetails'

/** What the provider answers for an order. */
export interface LicenseOffer {
  currencySymbol: string
  /** The monthly price by package. */
  packageCosts: Record<string, number | string>
  serviceTypes: Record<string, Pick<ServiceType, 'services_name' | 'services_category'>>
  serviceCategories: Record<string, { category_tag: string; category_name: string }>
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

/** The kinds of licence that can be ordered, each with its packages. */
export const licenseTypesOf = ({ packageCosts, serviceTypes, serviceCategories }: LicenseOffer) =>
  Object.entries(serviceCategories)
    .map(([category, { category_tag: tag, category_name }]): LicenseType => {
      const packages = Object.entries(serviceTypes)
        .filter(([, { services_category }]) => String(services_category) === category)
        .map(([id, { services_name: name }]) => ({
          id,
          name: packageNames[tag]?.(name, id) ?? name,
          cost: Number(packageCosts[id]),
        }))
        // Without a price nothing can be sold.
        .filter(({ cost }) => cost >= 0)
      return { tag, name: category_name, packages }
    })
    .filter(({ packages }) => packages.length)
