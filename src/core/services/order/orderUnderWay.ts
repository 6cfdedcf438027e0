import { changing, isUnderWay } from '@/core/api/newestLoad'
import { showWarning } from '@/core/dialogs/dialogs'
import { translator } from '@/core/messages/translator'
import { tabStorage } from '@/core/stores/browserStorage'

/** Where a tab remembers that an order is being placed: a reload doesn't stop it. */
const key = 'order'

/** Whether an order is being placed, wherever the customer has gone meanwhile: another one waits for its end. */
export const isOrderUnderWay = () => isUnderWay(key)

/** How many orders and upgrades this page has sent and not heard of. */
let sent = 0

/** Leaves a word in the tab until something that is billed has been answered. */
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

export const placeInSight = <Answer>(place: () => Promise<Answer>) => remembering(() => changing(place, key))

/** After a reload nobody hears what became of an order, and it may have been placed. */
export function tellInterruptedOrder() {
  if (sent || !tabStorage.getItem(key)) return
  tabStorage.removeItem(key)
  void showWarning(translator.global.t('portal.order.interrupted'))
}
