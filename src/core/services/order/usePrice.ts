import { useI18n } from 'vue-i18n'

/** Returns a function that formats a price, or says that it's missing. Without a price, an order can't be placed. */
export function usePrice() {
  const { t } = useI18n()
  return (symbol: string, price?: number) =>
    price === undefined
      ? t('portal.order.missing', { label: t('common.labels.cost') })
      : `${symbol}${price.toFixed(2)}`
}
