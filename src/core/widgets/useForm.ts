import { flatten, safeParse, type GenericSchema } from 'valibot'
import { nextTick, ref, watch, type Ref } from 'vue'

/**
 * Tests a form's values against a schema before they are sent. Each field that fails has its message in `errors`,
 * which follows what is typed from then on.
 */
export function useForm<Values extends object>(values: () => Values, schema: () => GenericSchema<Values>) {
  const errors: Ref<Partial<Record<keyof Values, string>>> = ref({})

  function isValid() {
    const { issues } = safeParse(schema(), values(), { abortPipeEarly: true })
    const nested = issues ? (flatten(issues).nested as Record<string, string[]>) : {}
    const messages = Object.entries(nested).map(([field, [message]]) => [field, message])
    errors.value = Object.fromEntries(messages) as Partial<Record<keyof Values, string>>
    return messages.length === 0
  }

  watch(values, () => Object.keys(errors.value).length && isValid(), { deep: true })

  /**
   * Wraps what a form does when it is submitted, so that it runs for valid values alone. Else the first field that fails
   * takes the focus: on a phone it is far above the button.
   */
  const whenValid = (submit: () => unknown) => async (event: Event) => {
    const form = event.target
    if (isValid()) return submit()
    await nextTick()
    if (form instanceof Element) form.querySelector<HTMLElement>('[aria-invalid="true"]')?.focus()
  }

  return { errors, isValid, whenValid }
}
