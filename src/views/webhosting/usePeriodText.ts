import { useI18n } from 'vue-i18n'
import type { ServiceOffer, WebsiteOrder } from './websiteOffer'

/** Returns functions that describe a billing period: a number of months, or an offer with its name. */
export function usePeriodText() {
  const { t } = useI18n()
  const months = (count: number) => t('vps.order.months', { count })
  const periodText = (order: WebsiteOrder, offer?: ServiceOffer) => {
    const period = months(offer?.intro_frequency ?? order.period)
    return offer?.name ? `${offer.name} (${period})` : period
  }
  return { months, periodText }
}
