import { logFailure } from '@/core/api/failures'
import { anything, readAs } from '@/core/api/readAs'
import type { CartInvoiceRow, CartRecord, ServerEntry } from './cartRecord'

function extraDrives({ server_extra }: ServerEntry) {
  if (!server_extra) return []
  try {
    return readAs({ hd: [anything] }, JSON.parse(server_extra)).hd
  } catch (error) {
    logFailure('server_extra is not valid JSON', error)
    return []
  }
}

/** Returns a server's drives in one line: "2 x 1 TB SSD, 4 TB HDD". */
export function driveSummary(server: ServerEntry, hds: CartRecord['hds']) {
  const extra = extraDrives(server)
  const drives = [server.server_dedicated_hd1, server.server_dedicated_hd2].filter(id => !extra.includes(id))
  return hds
    .flatMap(({ id, short_desc }) => {
      const count = [...drives, ...extra].filter(drive => drive === id).length
      if (!count) return []
      return count > 1 ? `${count} x ${short_desc}` : short_desc
    })
    .join(', ')
}

/** Returns the comment up to the "Customers IP" line, without the address. The lines after it are for staff only. */
function commentPart({ server_comment }: ServerEntry) {
  const lines = server_comment.replaceAll('<br>', '\n').split('\n')
  const last = lines.findIndex(line => line.includes('Customers IP'))
  return lines
    .slice(0, last < 0 ? undefined : last + 1)
    .join('\n')
    .replace(/Customers IP \d+\.\d+\.\d+\.\d+/, '')
    .replaceAll('\n\n', '<br>')
    .replaceAll('\n', '<br>')
    .replace(/^<br>/, '')
}

/** Returns the note for a dedicated server's invoice, with lines separated by "<br>". */
export function serverInvoiceNote({ invoices_module, invoices_service }: CartInvoiceRow, cart: CartRecord) {
  const server = cart.serverInfo.find(({ server_id }) => server_id === invoices_service)
  if (invoices_module !== 'servers' || !server) return ''
  const drives = driveSummary(server, cart.hds)
  return commentPart(server) + (drives && `<br>HD: ${drives}`)
}
