import { useI18n } from 'vue-i18n'
import { usePage } from '@/core/widgets/usePage'

/** The heading and the way to a screen of the account. */
export function useAccountPage(title: string) {
  const { t } = useI18n()
  usePage(() => ({
    heading: t(title),
  }))
}
