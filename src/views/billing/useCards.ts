import { computed } from 'vue'
import { apiAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { confirm } from '@/core/dialogs/dialogs'
import { useAccountStore } from '@/core/stores/accountStore'
import { useSaving } from '@/core/widgets/useSaving'

export const cardAddress = (index: string | number, ...rest: string[]) =>
  apiAddress('billing', 'creditcards', index, ...rest)

/** The customer's payment cards, by the index that the provider knows them by. */
export function useCards() {
  const account = useAccountStore()
  const cards = computed(() => Object.entries(account.data.ccs).map(([index, card]) => ({ index, ...card })))

  const {
    isBusy: isRemoving,
    failure: removalFailure,
    run: remove,
  } = useSaving('delete cc', async (index: string | number) => {
    await apiClient.delete(cardAddress(index))
    // Until the list is the provider's again, its buttons may stand beside another card.
    await account.load()
  })

  async function removeCard(index: string | number = 0) {
    const isConfirmed = await confirm({
      icon: 'warning',
      title: 'Delete CreditCard',
      text: `Are you sure want to remove your creditcard\n${account.data.ccs[index]?.cc ?? ''} ?`,
      confirmText: 'Yes, Delete it.',
    })
    if (isConfirmed) await remove(index)
  }

  return { account, cards, removeCard, isRemoving, removalFailure }
}
