import { watch, type Ref } from 'vue'
import { useI18n } from 'vue-i18n'
import { showError } from '@/core/dialogs/dialogs'

/** The texts that two of the upgrades share. */
export function useUpgradeTexts() {
  const { t } = useI18n()
  return {
    success: ({ text = '' }) => ({ markup: text }),
    failure: (error: string) => t('vps.common.gotError', { error }),
  }
}

/** Tells in a dialog, too, that the figures could not be loaded. */
export function useFailureDialog(failure: Readonly<Ref<string>>) {
  const { t } = useI18n()
  watch(failure, error => {
    if (error) void showError(t('vps.common.gotError', { error }))
  })
}
