import { apiClient } from '@/core/api/apiClient'
import { textsOf } from '@/core/api/answers'
import { readBy, type Read } from '@/core/api/readAs'
import { translator } from '@/core/messages/translator'
import { useServiceAction } from '@/core/services/actions/useServiceAction'
import { serviceAddress } from '@/core/services/addresses'
import { useLoading } from '@/core/widgets/useLoading'

/** A message that the relay has blocked because of its sender. The sender's address may be missing. */
const delistEntry = {
  Date: '',
  SMTPFrom: '',
  MessageId: '',
  Subject: '',
  /** The provider sends one address or a list of them. */
  MimeRecipients: readBy(value => textsOf(value).join(', ')),
}
export type DelistEntry = Read<typeof delistEntry>

const delistReport = {
  local: [delistEntry],
  /** From senders that have written to the relay's spam trap, an address that nobody uses. */
  twtrap: [delistEntry],
  /** The senders that are blocked because of the subject of their messages. */
  subject: [{ fromemail: '', headersubject: '' }],
}
export type DelistReport = Read<typeof delistReport>

/** Returns why the relay blocks a sender, or `undefined` if it doesn't. */
export function blockOf({ local, twtrap, subject }: DelistReport, sender: string) {
  const isSender = (address: string) => address.toLowerCase() === sender.toLowerCase()
  if (local.some(({ SMTPFrom }) => isSender(SMTPFrom))) return 'The relay blocks mail from this sender.'
  if (twtrap.some(({ SMTPFrom }) => isSender(SMTPFrom)))
    return 'The relay blocks this sender since a message went into its trap, an address that nobody uses.'
  const blocked = subject.find(({ fromemail }) => isSender(fromemail))
  return blocked && `The relay blocks this sender because of the subject "${blocked.headersubject}".`
}

/** Loads the report of blocked mail, and unblocks addresses. */
export function useDelisting(service: { id: string; module: string }) {
  const {
    answer: report,
    failure,
    load,
  } = useLoading(() => apiClient.get(serviceAddress(service.module, service.id, 'delist'), delistReport))

  let freed = ''
  const { isBusy, send } = useServiceAction(service, 'delist', {
    wait: () => translator.global.t('portal.dialogs.wait'),
    success: () => ({ title: 'Success', text: `${freed} unblocked` }),
    failure: reasons => ({ title: 'Error', text: `Unable to unblock email\n${reasons}` }),
    // Only the report shows whether the address is still blocked.
    reload: load,
  })

  /** Returns whether the address was unblocked. */
  async function unblock(address: string) {
    if (!address || isBusy.value) return false
    freed = address
    return send({ unblock: address })
  }

  return { report, failure, load, isBusy, unblock }
}
