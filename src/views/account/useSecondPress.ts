import { ref, watch } from 'vue'

/**
 * Guards an action that can cost customers their access. If `warningOf` returns a warning, the first press only shows
 * it, and the second one acts.
 */
export function useSecondPress(warningOf: () => string, act: () => unknown) {
  const warning = ref('')
  // Remove the warning when it no longer applies, or when another one does.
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
