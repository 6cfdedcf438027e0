import { ref, watch } from 'vue'

/** A press that can cost the customer his access tells so, and only the next one acts. */
export function useSecondPress(warningOf: () => string, act: () => unknown) {
  const warning = ref('')
  // It tells of what stood there when he pressed.
  watch(warningOf, () => {
    warning.value = ''
  })

  function press() {
    const told = warning.value
    warning.value = told ? '' : warningOf()
    return warning.value ? undefined : act()
  }
  return { warning, press }
}
