import { dataAddressOf } from '@/core/widgets/dataAddressOf'
import type { TicketAttachment } from './ticketRecords'

/** The image types that support can open and the portal displays. */
export const pictureTypes = ['image/gif', 'image/jpeg', 'image/png']

/** Reads a file that the customer chose into the API's format. */
export async function readAttachment(file: File): Promise<TicketAttachment> {
  const { name, type } = file
  const [, content = ''] = (await dataAddressOf(file)).split(',')
  return { name, content, type }
}
