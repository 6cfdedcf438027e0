import { useI18n } from 'vue-i18n'

/** A price in words. One that the provider leaves out is told, and what has none can't be ordered. */
export function usePrice() {
  const { t } = useI18n()
  return (symbol: string, price?: number) =>
    price === undefined
      ? t('portal.order.missing', { label: t('common.labels.cost') })
      : `${symbol}${price.toFixed(2)}`
}
