import { dataAddressOf } from '@/core/widgets/dataAddressOf'
import type { TicketAttachment } from './ticketRecords'

/** The pictures that support can look at, and the portal shows. */
export const pictureTypes = ['image/gif', 'image/jpeg', 'image/png']

/** Reads a file that the customer chose, as the provider takes it. */
export async function readAttachment(file: File): Promise<TicketAttachment> {
  const { name, type } = file
  const [, content = ''] = (await dataAddressOf(file)).split(',')
  return { name, content, type }
}
