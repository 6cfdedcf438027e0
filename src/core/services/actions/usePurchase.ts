import { asRecord } from '@/core/api/answers'
import { apiClient } from '@/core/api/apiClient'
import { useLoading } from '@/core/widgets/useLoading'
import { serviceAddress } from '../addresses'
import { useServiceAction } from './useServiceAction'

/** Loads what an upgrade of a service costs, told by a figure that the answer must have, and buys it. */
export function usePurchase<Figures extends object>(
  service: { module: string; id: string | number },
  action: string,
  figure: keyof Figures & string,
  texts: Pick<Parameters<typeof useServiceAction>[2], 'wait' | 'success' | 'failure'>,
) {
  const address = serviceAddress(service.module, service.id, action)
  const {
    answer: figures,
    failure,
    load,
  } = useLoading(async () => asRecord(await apiClient.get<Figures | null>(address), figure))
  const { isBusy, send: buy } = useServiceAction(service, action, { ...texts, onDone: () => void load() })

  return { figures, failure, load, isBusy, buy }
}
