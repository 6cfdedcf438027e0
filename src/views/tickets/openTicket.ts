import { apiAddress } from '@/core/api/addresses'
import { asRecord } from '@/core/api/answers'
import { apiClient } from '@/core/api/apiClient'
import { accessFields, type ServerAccess } from './serverAccess'
import type { TicketAttachment } from './ticketRecords'

/** What the customer has filled in. */
export interface NewTicketForm {
  product: string
  subject: string
  content: string
  access: ServerAccess
  attachment?: TicketAttachment
}

interface OpenedTicket {
  success?: number | string | boolean
  text?: string
  /** The new ticket's public id. */
  ticket?: string
}

export async function openTicket({ product, subject, content, access, attachment }: NewTicketForm) {
  const { server_access, root_pass, ip, sudo_user, sudo_pass, port_no } = accessFields(access)
  const ticket = {
    ...{ product, subject, body: content },
    ...{ server_access, root_pass, ip, sudo_user, sudo_pass, port_no },
    attachments: attachment ? [attachment] : [],
  }
  console.info('Submitting ticket', { ...ticket, root_pass: undefined, sudo_pass: undefined })
  const answer = await apiClient.post<OpenedTicket | null>(apiAddress('tickets', 'new'), ticket)
  console.info('Response:', answer)
  return asRecord(answer, 'success')
}
