import { computed } from 'vue'
import { apiAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { logFailure } from '@/core/api/failures'
import { confirm, showFailure } from '@/core/dialogs/dialogs'
import { useAccountStore } from '@/core/stores/accountStore'

export const cardAddress = (index: string | number, ...rest: string[]) =>
  apiAddress('billing', 'creditcards', index, ...rest)

/** The customer's payment cards, by the index that the provider knows them by. */
export function useCards() {
  const account = useAccountStore()
  const cards = computed(() => Object.entries(account.data.ccs).map(([index, card]) => ({ index, ...card })))

  async function removeCard(index: string | number = 0) {
    const isConfirmed = await confirm({
      icon: 'warning',
      title: 'Delete CreditCard',
      text: `Are you sure want to remove your creditcard\n${account.data.ccs[index]?.cc ?? ''} ?`,
      confirmText: 'Yes, Delete it.',
    })
    if (!isConfirmed) return
    try {
      await apiClient.delete(cardAddress(index))
      console.info('delete cc success')
      await account.load()
    } catch (failure) {
      logFailure('delete cc failed', failure)
      await showFailure(failure)
    }
  }

  return { account, cards, removeCard }
}
