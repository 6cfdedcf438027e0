import type { TicketAttachment } from './ticketRecords'

/** The pictures that support can look at, and the portal shows. */
export const pictureTypes = ['image/gif', 'image/jpeg', 'image/png']

/** Reads a file that the customer chose, as the provider takes it. */
export function readAttachment(file: File): Promise<TicketAttachment> {
  const { name, type } = file
  const reader = new FileReader()
  return new Promise((resolve, reject) => {
    reader.addEventListener('error', () => reject(new Error(`${name} could not be read`)))
    reader.addEventListener('load', () => {
      const [, content = ''] = (reader.result as string).split(',')
      resolve({ name, content, type })
    })
    reader.readAsDataURL(file)
  })
}
