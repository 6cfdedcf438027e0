import { amountOf, isAmount } from '@/core/widgets/amountOf'

/** A service in a list. Its field names depend on the module, such as `vps_hostname`. */
export type ServiceRow = object

export type StatusTab = 'active' | 'pending' | 'expired' | 'all'

export interface Sorting {
  key: string
  direction: 'asc' | 'desc'
}

/** The known values of a service's status. The provider may send others. */
export type ServiceStatus = 'active' | 'pending' | 'pending-setup' | 'pend-approval' | 'expired' | 'canceled'

const statuses: Record<Exclude<StatusTab, 'all'>, ServiceStatus[]> = {
  active: ['active'],
  pending: ['pending', 'pending-setup', 'pend-approval'],
  expired: ['expired', 'canceled'],
}

/** Returns the value of a field whose name is known only at run time, such as that of a list column. */
export const valueOf = (row: ServiceRow, field: string): unknown => (row as Record<string, unknown>)[field]

const isAbsent = (value: unknown) => value === null || value === undefined || value === ''

export const asText = (value: unknown) => (isAbsent(value) ? '' : String(value as string | number))

// Create the collator only once: a new one for each comparison makes sorting thousands of rows slow.
const { compare } = new Intl.Collator()

function compareValues(a: unknown, b: unknown, areAmounts: boolean) {
  if (isAbsent(a) || isAbsent(b)) return Number(isAbsent(a)) - Number(isAbsent(b))
  return areAmounts ? (amountOf(asText(a)) ?? 0) - (amountOf(asText(b)) ?? 0) : compare(asText(a), asText(b))
}

export const rowsOfTab = <Row extends ServiceRow>(rows: Row[], tab: StatusTab, statusField: string) =>
  tab === 'all'
    ? rows
    : rows.filter(row => statuses[tab].some(status => status === valueOf(row, statusField)))

export function sortRows<Row extends ServiceRow>(rows: Row[], { key, direction }: Sorting) {
  const sign = direction === 'asc' ? 1 : -1
  const texts = rows.map(row => asText(valueOf(row, key))).filter(Boolean)
  const areAmounts = texts.every(isAmount)
  return [...rows].sort((a, b) => sign * compareValues(valueOf(a, key), valueOf(b, key), areAmounts))
}

/** Returns the sorting after a click on a column. The sorted column is reversed, any other one starts ascending. */
export const nextSorting = ({ key, direction }: Sorting, clicked: string): Sorting => ({
  key: clicked,
  direction: key === clicked && direction === 'asc' ? 'desc' : 'asc',
})
