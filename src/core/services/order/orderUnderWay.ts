import { changing, isUnderWay } from '@/core/api/newestLoad'
import { showWarning } from '@/core/dialogs/dialogs'
import { translator } from '@/core/messages/translator'
import { tabStorage } from '@/core/stores/browserStorage'

/** Where a tab remembers that an order is being placed: a reload doesn't stop it. */
const key = 'order'

/** Whether an order is being placed, wherever the customer has gone meanwhile: another one waits for its end. */
export const isOrderUnderWay = () => isUnderWay(key)

export async function placeInSight<Answer>(place: () => Promise<Answer>): Promise<Answer> {
  tabStorage.setItem(key, 'sent')
  try {
    return await changing(place, key)
  } finally {
    tabStorage.removeItem(key)
  }
}

/** After a reload nobody hears what became of an order, and it may have been placed. */
export function tellInterruptedOrder() {
  if (isOrderUnderWay() || !tabStorage.getItem(key)) return
  tabStorage.removeItem(key)
  void showWarning(translator.global.t('portal.order.interrupted'))
}
