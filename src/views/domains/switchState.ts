import { useI18n } from 'vue-i18n'

const on = /^(1|true|yes|on|enabled|active|locked)$/i
const off = /^(0|false|no|off|disabled|inactive|unlocked)$/i

/** Whether a switch is on, or `undefined` for an unknown word. The registry sends booleans, numbers or words. */
export function isOn(state: unknown) {
  const word = String(state).trim()
  return on.test(word) || (off.test(word) ? false : undefined)
}

/** Like `isOn`, but returns an unknown word itself, so that the screen can show it instead of "disabled". */
export const switchState = (state: unknown) =>
  isOn(state) ?? (typeof state === 'string' ? state.trim() || undefined : undefined)

/** Returns a function that turns the state of a switch into a word for use within a sentence. */
export function useSwitchWord() {
  const { t, locale } = useI18n()
  return (state: boolean | string) =>
    typeof state === 'string'
      ? state
      : t(`domains.order.${state ? 'enabled' : 'disabled'}`).toLocaleLowerCase(locale.value)
}
