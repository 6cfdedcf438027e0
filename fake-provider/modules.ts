import type { ServiceRecords } from './services'

/** The services of every module: what the files in `records` export as `services`. */
export const modules = Object.values(
  import.meta.glob<{ services?: ServiceRecords }>('./records/*.ts', { eager: true }),
).flatMap(({ services }) => services ?? [])
