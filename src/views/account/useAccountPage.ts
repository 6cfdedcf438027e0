import { useI18n } from 'vue-i18n'
import { usePage } from '@/core/widgets/usePage'

/** Sets the heading and the breadcrumb of an account screen, from a message key. */
export function useAccountPage(title: string) {
  const { t } = useI18n()
  usePage(() => ({
    heading: t(title),
  }))
}
