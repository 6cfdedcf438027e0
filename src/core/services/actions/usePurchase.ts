import { apiClient } from '@/core/api/apiClient'
import { failureText } from '@/core/api/failures'
import { translator } from '@/core/messages/translator'
import { useLoading } from '@/core/widgets/useLoading'
import { serviceAddress } from '../addresses'
import { useServiceAction, type ActionRules } from './useServiceAction'

/** Loads the price of a service upgrade, and buys it. */
export function usePurchase<Figures>(
  service: { module: string; id: string | number },
  action: string,
  example: Figures,
  {
    notLoaded,
    ...texts
  }: Pick<ActionRules, 'wait' | 'success' | 'failure' | 'unexplained'> & { notLoaded?: string } = {},
) {
  const address = serviceAddress(service.module, service.id, action)
  const {
    answer: figures,
    failure,
    load,
  } = useLoading(() => apiClient.get(address, example), { inWords: reason => failureText(reason, notLoaded) })
  const { isBusy, send: buy } = useServiceAction(service, action, {
    unexplained: () => translator.global.t('portal.failures.orderRefused'),
    ...texts,
    reload: load,
    // The service shows the upgrade only after it's paid. Until then, its invoice is in the cart.
    whereToLook: 'cartAndServices',
  })

  return { figures, failure, load, isBusy, buy }
}
