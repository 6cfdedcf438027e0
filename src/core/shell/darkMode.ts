import { ref, watchEffect } from 'vue'
import { browserStorage } from '@/core/stores/browserStorage'

const storageKey = 'darkMode'
const systemHasIt = () =>
  typeof matchMedia === 'function' && matchMedia('(prefers-color-scheme: dark)').matches

const choice = browserStorage.getItem(storageKey)

/** Whether dark mode is on: the customer's last choice in this browser, or else the system's setting. */
export const isDarkMode = ref(choice === null ? systemHasIt() : choice === 'true')

export function setDarkMode(isDark: boolean) {
  isDarkMode.value = isDark
  browserStorage.setItem(storageKey, String(isDark))
}

watchEffect(() => {
  document.documentElement.dataset.bsTheme = isDarkMode.value ? 'dark' : 'light'
})
