import { flatten, safeParse, type GenericSchema } from 'valibot'
import { nextTick, ref, watch, type Ref } from 'vue'

/**
 * Validates a form's values against a schema before they are sent. `errors` has a message for each invalid field
 * and is updated while the customer corrects them.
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
   * Wraps a submit handler, so that it runs only if the values are valid. Otherwise the first invalid field gets the
   * focus: on a phone it can be far above the button.
   */
  const whenValid = (submit: () => unknown) => async (event: Event) => {
    const form = event.target
    if (isValid()) return submit()
    await nextTick()
    if (form instanceof Element) form.querySelector<HTMLElement>('[aria-invalid="true"]')?.focus()
  }

  return { errors, isValid, whenValid }
}
