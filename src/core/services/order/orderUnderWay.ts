import { changing, isUnderWay } from '@/core/api/newestLoad'
import { showWarning } from '@/core/dialogs/dialogs'
import { translator } from '@/core/messages/translator'
import { tabStorage } from '@/core/stores/browserStorage'

/** The `tabStorage` key that marks an order in progress. A reload doesn't cancel the order at the provider. */
const key = 'order'

/** Whether an order is in progress, even if the customer has left its page. Other orders are blocked until it ends. */
export const isOrderUnderWay = () => isUnderWay(key)

/** The number of orders and upgrades that are waiting for a response. */
let sent = 0

/** Sets a mark in `tabStorage` while a billed request is running, so that a reload during it can be detected. */
export async function remembering<Answer>(order: () => Promise<Answer>): Promise<Answer> {
  sent++
  tabStorage.setItem(key, 'sent')
  try {
    return await order()
  } finally {
    sent--
    if (!sent) tabStorage.removeItem(key)
  }
}

/** Places an order, unless another one is in progress. A reload in the meantime leads to a warning. */
export const placeInSight = <Answer>(place: () => Promise<Answer>) => remembering(() => changing(place, key))

/** Warns the customer if a reload has interrupted an order: its response is lost, but it may have been placed. */
export function tellInterruptedOrder() {
  if (sent || !tabStorage.getItem(key)) return
  tabStorage.removeItem(key)
  void showWarning(translator.global.t('portal.order.interrupted'))
}
