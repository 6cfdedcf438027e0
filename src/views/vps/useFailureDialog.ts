import { watch, type Ref } from 'vue'
import { gotError } from '@/core/api/failures'
import { showError } from '@/core/dialogs/dialogs'

/** Shows a loading failure in a dialog as well as on the page. */
export const useFailureDialog = (failure: Readonly<Ref<string>>) =>
  watch(failure, error => {
    if (error) void showError(gotError(error))
  })
