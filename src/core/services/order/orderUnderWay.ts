import { ref } from 'vue'
import { showWarning } from '@/core/dialogs/dialogs'
import { translator } from '@/core/messages/translator'
import { tabStorage } from '@/core/stores/browserStorage'

/** Where a tab remembers that an order is being placed: a reload doesn't stop it. */
const key = 'order'

/** Whether an order is being placed, wherever the customer has gone meanwhile: another one waits for its end. */
export const isOrderUnderWay = ref(false)

export async function placeInSight<Answer>(place: () => Promise<Answer>): Promise<Answer> {
  isOrderUnderWay.value = true
  tabStorage.setItem(key, 'sent')
  try {
    return await place()
  } finally {
    isOrderUnderWay.value = false
    tabStorage.removeItem(key)
  }
}

/** After a reload nobody hears what became of an order, and it may have been placed. */
export function tellInterruptedOrder() {
  if (isOrderUnderWay.value || !tabStorage.getItem(key)) return
  tabStorage.removeItem(key)
  void showWarning(translator.global.t('portal.order.interrupted'))
}
