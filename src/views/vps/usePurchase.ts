import { watch } from 'vue'
import { useI18n } from 'vue-i18n'
import { useRouter } from 'vue-router'
import { apiClient } from '@/core/api/apiClient'
import { showError } from '@/core/dialogs/dialogs'
import { serviceAddress } from '@/core/services/addresses'
import { cartRoute } from '@/core/services/useOrderFlow'
import { useServiceAction, type ActionReply } from '@/core/services/useServiceAction'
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
) {
  const router = useRouter()
  const address = serviceAddress(service.module, service.id, action)

  const { answer: figures, failure, load } = useLoading(() => apiClient.get<Figures>(address))
  watch(failure, text => {
    if (text) void showError(texts.failure(text))
  })

  const { isBusy, send } = useServiceAction(service, action, texts)
  const buy = (body: object) =>
    send(body, async () => {
      const reply = await apiClient.post<ActionReply | null>(address, body)
      // The cart opens at once, below the dialog that tells the outcome.
      if (reply?.invoice) void router.push(cartRoute([reply.invoice]))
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
