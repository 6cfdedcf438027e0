import { computed } from 'vue'
import { useI18n } from 'vue-i18n'
import { apiAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { outcomeText } from '@/core/api/failures'
import { confirm } from '@/core/dialogs/dialogs'
import { useAccountStore } from '@/core/stores/accountStore'
import { useRequest } from '@/core/widgets/useRequest'
import { forgetCharge } from './chargedCards'

export const cardAddress = (index: string | number, ...rest: string[]) =>
  apiAddress('billing', 'creditcards', index, ...rest)

/** The customer's payment cards, each with the provider's index for it. */
export function useCards() {
  const { t } = useI18n()
  const account = useAccountStore()
  const cards = computed(() => Object.entries(account.data.ccs).map(([index, card]) => ({ ...card, index })))
  /** The index of the card that is charged. A renewed card differs from the old one by index and expiry date alone. */
  const primary = computed(() => {
    const { cc, cc_exp, payment_method } = account.data
    const alike = cards.value.filter(card => card.cc === cc)
    const named = alike.find(({ index }) => payment_method === `cc${index}`)
    return (named ?? alike.find(card => card.cc_exp === cc_exp) ?? alike[0])?.index
  })

  const {
    isBusy: isRemoving,
    failure: removalFailure,
    run: remove,
  } = useRequest(
    'delete cc',
    async (index: string | number) => {
      const card = account.data.ccs[index]
      try {
        await apiClient.delete(cardAddress(index))
        forgetCharge(String(index), card)
      } finally {
        // Reload before the buttons are enabled again: the provider may have given an index to another card.
        await account.load()
      }
    },
    reason => outcomeText(reason, 'cards'),
  )

  async function removeCard(index: string | number = 0) {
    const asked = account.data.ccs[index]?.cc ?? ''
    const isConfirmed = await confirm({
      icon: 'warning',
      title: 'Delete CreditCard',
      text: `Are you sure want to remove your creditcard\n${asked} ?`,
      confirmText: t('billing.creditCard.yesDelete'),
    })
    // Don't remove another card that has taken this index while the question was open.
    if (isConfirmed && account.data.ccs[index]?.cc === asked) await remove(index)
  }

  return { account, cards, primary, removeCard, isRemoving, removalFailure }
}
