import { useI18n } from 'vue-i18n'

const on = /^(1|true|yes|on|enabled|active|locked)$/i
const off = /^(0|false|no|off|disabled|inactive|unlocked)$/i

/** Whether a switch is on, which the registry tells as yes and no or as a word; nothing where that says neither. */
export function isOn(state: unknown) {
  const word = String(state).trim()
  return on.test(word) || (off.test(word) ? false : undefined)
}

/** The same, or the registry's own word: what nobody understands here is not off. */
export const switchState = (state: unknown) =>
  isOn(state) ?? (typeof state === 'string' ? state.trim() || undefined : undefined)

/** Its state as a word within a sentence. */
export function useSwitchWord() {
  const { t, locale } = useI18n()
  return (state: boolean | string) =>
    typeof state === 'string'
      ? state
      : t(`domains.order.${state ? 'enabled' : 'disabled'}`).toLocaleLowerCase(locale.value)
}
