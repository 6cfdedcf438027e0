import { useI18n } from 'vue-i18n'
import { isYes } from '@/core/api/answers'

/** The registry tells the state of a switch as a word or as yes and no. */
export const isOn = (state: unknown) => state === 'enabled' || isYes(state)

/** Its state as a word within a sentence. */
export function useSwitchWord() {
  const { t, locale } = useI18n()
  return (state: unknown) =>
    t(`domains.order.${isOn(state) ? 'enabled' : 'disabled'}`).toLocaleLowerCase(locale.value)
}
