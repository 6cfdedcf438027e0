import { useI18n } from 'vue-i18n'
import type { ActionRules } from '@/core/services/actions/useServiceAction'

export interface ServerProps {
  id: string
  module: string
}

/** The texts of the actions with a section of their own: a wait dialog, and the answer's `text` in their words. */
export function useSectionTexts(section: string, failureField: 'text' | 'message'): ActionRules {
  const { t } = useI18n()
  return {
    wait: () => t(`vps.${section}.pleaseWait`),
    success: ({ text = '' }) => ({ markup: t(`vps.${section}.success`, { text }) }),
    failure: text => t(`vps.${section}.gotError`, { [failureField]: text }),
  }
}
