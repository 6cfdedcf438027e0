import { watch } from 'vue'
import { apiClient } from '@/core/api/apiClient'
import { failureText } from '@/core/api/failures'
import { showError, whileWaiting } from '@/core/dialogs/dialogs'
import { useServiceAction, type ActionReply } from '@/core/services/actions/useServiceAction'
import { serviceAddress } from '@/core/services/addresses'
import { useLoading } from '@/core/widgets/useLoading'

export interface DomainProps {
  id: string
  module: string
}

interface LoadingRules<Answer, Shown> {
  /** The wait dialog's text. */
  wait: () => string
  read: (answer: Answer | null) => Shown
  inWords?: (reason: unknown) => string
}

/** Loads what a sub-screen shows. A failure is told at once, and stands on the screen, where it can be tried again. */
export function useDomainLoading<Answer, Shown>(
  { id, module }: DomainProps,
  link: string,
  { wait, read, inWords = failureText }: LoadingRules<Answer, Shown>,
) {
  const request = () => apiClient.get<Answer | null>(serviceAddress(module, id, link))
  const loading = useLoading(
    async () => read(await whileWaiting(request, wait())),
    `${module} ${link} failed`,
    inWords,
  )
  watch(loading.failure, message => {
    if (message) void showError(message)
  })
  return loading
}

type Rules = Parameters<typeof useServiceAction>[2]

/** Changes something at the registry, whose answers may be a bare text. */
export function useDomainAction(domain: DomainProps, link: string, rules: Rules) {
  const { isBusy, send } = useServiceAction(domain, link, rules)
  const run = (request: (address: string) => Promise<ActionReply | string | null>) =>
    send({}, async address => {
      const answer = await request(address)
      return typeof answer === 'string' ? { text: answer } : answer
    })
  return { isBusy, run }
}
