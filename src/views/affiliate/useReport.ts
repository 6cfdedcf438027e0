import { watch } from 'vue'
import { gotError } from '@/core/api/failures'
import { showError } from '@/core/dialogs/dialogs'
import { useLoading } from '@/core/widgets/useLoading'

/** Loads what a screen reports. A failure is told in a dialog too, unless the screen has been left. */
export function useReport<Answer>(request: () => Promise<Answer>, label: string) {
  const report = useLoading(request, { label })
  watch(report.failure, text => text && void showError(gotError(text)))
  return report
}
