import { watch } from 'vue'
import { gotError } from '@/core/api/failures'
import { showError } from '@/core/dialogs/dialogs'
import { useLoading } from '@/core/widgets/useLoading'

/** Like `useLoading`, but also shows a failure in a dialog, unless the customer has left the screen. */
export function useReport<Answer>(request: () => Promise<Answer>, label: string) {
  const report = useLoading(request, { label })
  watch(report.failure, text => text && void showError(gotError(text)))
  return report
}
