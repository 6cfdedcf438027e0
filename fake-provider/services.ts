import type { SearchTable } from '@/core/shell/searchIndex'
import type { Session } from './provider'

/** A service as lists show it; its fields carry the prefix of its module. */
export type ServiceRow = Record<string, unknown>

/** The services of one module. Each module's records export one as `services`. */
export interface ServiceRecords {
  /** The module's segment in addresses. */
  path: string
  table: Omit<SearchTable, 'link'>
  rowsOf: (session: Session) => ServiceRow[]
}
