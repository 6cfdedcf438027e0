import { apiClient } from '@/core/api/apiClient'
import { failureText } from '@/core/api/failures'
import { translator } from '@/core/messages/translator'
import { useLoading } from '@/core/widgets/useLoading'
import { serviceAddress } from '../addresses'
import { useServiceAction, type ActionRules } from './useServiceAction'

/** Loads what an upgrade of a service costs, and buys it. */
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
    // A server shows what was bought once it is paid.
    whereToLook: 'cartAndServices',
  })

  return { figures, failure, load, isBusy, buy }
}
