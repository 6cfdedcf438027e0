import type { ServiceRecords } from './services'

/** Every kind of service, as its records tell it. */
export const modules = Object.values(
  import.meta.glob<{ services?: ServiceRecords }>('./records/*.ts', { eager: true }),
).flatMap(({ services }) => services ?? [])
