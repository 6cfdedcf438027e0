import { apiAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { readAs, readBy } from '@/core/api/readAs'
import { accessSettings, permittedAccess, type ServerAccess } from './serverAccess'
import type { TicketAttachment } from './ticketRecords'

export interface NewTicketForm {
  product: string
  subject: string
  content: string
  access: ServerAccess
  attachment: TicketAttachment | null | undefined
}

/** Reads the provider's message (`text`) and the new ticket's public id (`ticket`). */
const openedTicket = readBy(answer => {
  const { success, ...opened } = readAs({ success: false, text: '', ticket: '' }, answer)
  return success ? opened : undefined
})

export async function openTicket({ product, subject, content, access, attachment }: NewTicketForm) {
  const { server_access, root_pass, ip, sudo_user, sudo_pass, port_no } = accessSettings(
    permittedAccess(access),
  )
  const ticket = {
    ...{ product, subject, body: content },
    ...{ server_access, root_pass, ip, sudo_user, sudo_pass, port_no },
    attachments: attachment ? [attachment] : [],
  }
  console.info('Submitting ticket', { ...ticket, root_pass: undefined, sudo_pass: undefined })
  const opened = await apiClient.post(apiAddress('tickets', 'new'), ticket, openedTicket)
  console.info('Response:', opened)
  return opened
}
