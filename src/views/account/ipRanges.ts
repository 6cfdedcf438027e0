import type { IpLimit } from '@/core/stores/accountStore'

/** Returns an IPv4 or IPv6 address in a form that can be compared as text, or undefined if it isn't valid. */
function sortable(address: unknown) {
  const text = String(address).trim()
  try {
    const { hostname } = new URL(`http://[${text.includes(':') ? text : `::ffff:${text}`}]`)
    const [before = [], after] = hostname
      .slice(1, -1)
      .split('::')
      .map(groups => groups.split(':').filter(Boolean))
    const zeros = after ? Array<string>(8 - before.length - after.length).fill('0') : []
    return [...before, ...zeros, ...(after ?? [])].map(group => group.padStart(4, '0')).join()
  } catch {
    return undefined
  }
}

function holds({ start, end }: IpLimit, address: string) {
  const [first, last] = [sortable(start), sortable(end)]
  return first !== undefined && last !== undefined && first <= address && address <= last
}

/** Whether the ranges keep an address from signing in. Ranges that restrict only the API don't. */
function shutOut(limits: IpLimit[], address: string) {
  const web = limits.filter(({ restrict }) => restrict !== 'Only API')
  return web.length > 0 && !web.some(limit => holds(limit, address))
}

/** Whether an address that can sign in under the present ranges could no longer do so under the next ones. */
export function locksOut(address: string, present: IpLimit[], next: IpLimit[]) {
  const own = sortable(address)
  return own !== undefined && !shutOut(present, own) && shutOut(next, own)
}

/** Whether both ends are valid addresses. The provider refuses any other range. */
export const isRange = ({ start, end }: IpLimit) => Boolean(sortable(start) && sortable(end))
