import { apiAddress } from '@/core/api/addresses'
import { moduleLinks } from './modules'

type Segments = (string | number)[]

/** Returns the API URL of a module's list, or of a resource below it: `serviceAddress('vps', 12, 'invoices')`. */
export const serviceAddress = (module: string, ...segments: Segments) =>
  apiAddress(moduleLinks(module), ...segments)

/** Returns the route of a module's list, of a service or of one of its sub-screens. */
export const serviceRoute = (module: string, ...segments: Segments) =>
  ['', moduleLinks(module), ...segments.map(encodeURIComponent)].join('/')

/** Returns the route of the cart, with the given invoices preselected. */
export const cartRoute = (invoices: (number | string)[] = []) =>
  invoices.length ? `/cart/${invoices.map(encodeURIComponent).join(',')}` : '/cart'
