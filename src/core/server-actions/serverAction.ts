import { useI18n } from 'vue-i18n'
import { useServiceAction } from '@/core/services/actions/useServiceAction'
import { serviceRoute } from '@/core/services/addresses'

export interface ServerProps {
  id: string
  module: string
}

type Rules = Parameters<typeof useServiceAction>[2]

/** An action whose answer says in `message` what was done; the provider writes markup there. */
export function useServerAction(server: ServerProps, action: string, rules: Partial<Rules> = {}) {
  const { t } = useI18n()
  return useServiceAction(server, action, {
    success: ({ message = '' }) => ({ markup: message }),
    failure: error => t('vps.common.gotError', { error }),
    ...rules,
  })
}

/** The texts of the actions with a section of their own: a wait dialog, and the answer's `text` in their words. */
export function useSectionTexts(section: string, failureField: 'text' | 'message'): Rules {
  const { t } = useI18n()
  return {
    wait: () => t(`vps.${section}.pleaseWait`),
    success: ({ text = '' }) => ({ markup: t(`vps.${section}.success`, { text }) }),
    failure: text => t(`vps.${section}.gotError`, { [failureField]: text }),
  }
}

/** The way back to the server. */
export const serverRoute = ({ module, id }: ServerProps) => serviceRoute(module, id)
