import { watch, type Ref } from 'vue'
import { gotError } from '@/core/api/failures'
import { showError } from '@/core/dialogs/dialogs'

/** Tells in a dialog, too, that the figures could not be loaded. */
export const useFailureDialog = (failure: Readonly<Ref<string>>) =>
  watch(failure, error => {
    if (error) void showError(gotError(error))
  })
