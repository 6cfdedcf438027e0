import { useI18n } from 'vue-i18n'
import { serviceRoute } from '@/core/services/addresses'
import { useServiceAction } from '@/core/services/actions/useServiceAction'

export interface ServerProps {
  id: string
  module: string
}

type Texts = Parameters<typeof useServiceAction>[2]

/** An action whose answer says in `message` what was done. */
export function useServerAction(server: ServerProps, action: string, texts: Partial<Texts> = {}) {
  const { t } = useI18n()
  return useServiceAction(server, action, {
    success: ({ message = '' }) => message,
    failure: error => t('vps.common.gotError', { error }),
    ...texts,
  })
}

/** The texts of the actions with a section of their own: a wait dialog, and the answer's `text` in their words. */
export function useSectionTexts(section: string, failureField: 'text' | 'message'): Texts {
  const { t } = useI18n()
  return {
    wait: () => t(`vps.${section}.pleaseWait`),
    success: ({ text = '' }) => t(`vps.${section}.success`, { text }),
    failure: text => t(`vps.${section}.gotError`, { [failureField]: text }),
  }
}

/** The way back to the server. */
export const serverRoute = ({ module, id }: ServerProps) => serviceRoute(module, id)
