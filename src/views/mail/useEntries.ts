import { ref, type Ref } from 'vue'
import { useI18n } from 'vue-i18n'
import { apiClient } from '@/core/api/apiClient'
import { outcomeText } from '@/core/api/failures'
import { confirm } from '@/core/dialogs/dialogs'
import { serviceAddress } from '@/core/services/addresses'
import { useLoading } from '@/core/widgets/useLoading'
import { useRequest } from '@/core/widgets/useRequest'

interface EntryRules<List, Form> {
  /** The list's path segment in the API. */
  path: string
  /** An example of the list as the provider sends it (see `readAs`). */
  example: List
  /** Sends the form. `addressOf` returns the API address of the list, or of one of its entries. */
  save: (addressOf: (entry?: number | string) => string, form: Form) => Promise<unknown>
  deleteQuestion: string
}

const inWords = (reason: unknown) => outcomeText(reason, 'list')

/**
 * Loads a list that the customer manages for a relay, such as its alerts, and adds, edits and deletes entries. The form
 * stays open until the provider has accepted it. The list reloads after every change.
 */
export function useEntries<List, Form extends object>(
  { module, id }: { module: string; id: string },
  { path, example, save, deleteQuestion }: EntryRules<List, Form>,
) {
  const { t } = useI18n()
  const addressOf = (entry?: number | string) =>
    serviceAddress(module, id, path, ...(entry === undefined ? [] : [entry]))
  const { answer: list, failure: loadFailure, load } = useLoading(() => apiClient.get(addressOf(), example))

  const form: Ref<Form | undefined> = ref()
  const saving = useRequest(`mail ${path}`, (values: Form) => save(addressOf, values), inWords)
  const deletion = useRequest(
    `mail ${path} deletion`,
    (entry: number | string) => apiClient.delete(addressOf(entry)),
    inWords,
  )

  function open(values: Form) {
    saving.failure.value = ''
    form.value = values
  }

  async function submit() {
    if (!form.value) return
    const isSaved = await saving.run(form.value)
    void load()
    if (isSaved) form.value = undefined
  }

  async function remove(entry: number | string) {
    const isConfirmed = await confirm({
      icon: 'warning',
      text: deleteQuestion,
      confirmText: t('common.buttons.delete'),
      cancelText: t('common.buttons.cancel'),
    })
    if (!isConfirmed) return
    await deletion.run(entry)
    void load()
  }

  return { list, loadFailure, load, form, open, submit, saving, remove, deletion }
}
