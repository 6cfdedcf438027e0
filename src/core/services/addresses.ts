import { apiAddress } from '@/core/api/addresses'
import { moduleLinks } from './modules'

type Segments = (string | number)[]

/** The API address of a module's list, or of what lies below it: `serviceAddress('vps', 12, 'invoices')`. */
export const serviceAddress = (module: string, ...segments: Segments) =>
  apiAddress(moduleLinks(module), ...segments)

/** The portal's address of a module's list, of a service or of one of its sub-screens. */
export const serviceRoute = (module: string, ...segments: Segments) =>
  ['', moduleLinks(module), ...segments.map(encodeURIComponent)].join('/')

/** The cart, with the invoices of an order chosen. */
export const cartRoute = (invoices: (number | string)[] = []) =>
  invoices.length ? `/cart/${invoices.map(encodeURIComponent).join(',')}` : '/cart'
