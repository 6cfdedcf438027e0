import { watch, type Ref } from 'vue'
import { useI18n } from 'vue-i18n'
import { useRouter } from 'vue-router'
import { apiClient } from '@/core/api/apiClient'
import { showError } from '@/core/dialogs/dialogs'
import { serviceAddress } from '@/core/services/addresses'
import { cartRoute } from '@/core/services/order/useOrderFlow'
import { useServiceAction, type ActionReply } from '@/core/services/actions/useServiceAction'
import { useLoading } from '@/core/widgets/useLoading'

interface PurchaseTexts {
  wait?: () => string
  success: (reply: ActionReply) => string
  failure: (text: string) => string
}

/** Loads what an upgrade of a server costs, buys it, and takes the bill to the cart. */
export function usePurchase<Figures>(
  service: { module: string; id: string | number },
  action: string,
  texts: PurchaseTexts,
  onChanged: () => void,
) {
  const router = useRouter()
  const address = serviceAddress(service.module, service.id, action)
  const { answer: figures, failure, load } = useLoading(() => apiClient.get<Figures>(address))
  const { isBusy, send } = useServiceAction(service, action, texts)

  const buy = (body: object) =>
    send(body, async () => {
      const reply = await apiClient.post<ActionReply | null>(address, body)
      if (reply?.invoice) {
        // The cart opens at once, below the dialog that tells the outcome.
        void router.push(cartRoute([reply.invoice]))
      } else {
        onChanged()
        void load()
      }
      return reply
    })

  return { figures, failure, load, isBusy, buy }
}

/** The texts that two of the upgrades share. */
export function usePurchaseTexts(): PurchaseTexts {
  const { t } = useI18n()
  return {
    success: ({ text = '' }) => text,
    failure: error => t('vps.common.gotError', { error }),
  }
}

/** Tells in a dialog, too, that the figures could not be loaded. */
export function useFailureDialog(failure: Readonly<Ref<string>>) {
  const { t } = useI18n()
  watch(failure, error => {
    if (error) void showError(t('vps.common.gotError', { error }))
  })
}
