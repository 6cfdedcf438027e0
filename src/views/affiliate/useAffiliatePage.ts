import { useI18n } from 'vue-i18n'
import { usePage } from '@/core/widgets/usePage'

/** Sets the heading and the breadcrumbs of a screen below the affiliate home, from message keys. */
export function useAffiliatePage(title: string, breadcrumb = title) {
  const { t } = useI18n()
  usePage(() => ({
    heading: `${t('affiliate.title')} - ${t(title)}`,
    breadcrumbs: [
      ['/affiliate', t('affiliate.breadcrumb')],
      ['', t(breadcrumb)],
    ],
  }))
}
