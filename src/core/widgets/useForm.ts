import { flatten, safeParse, type GenericSchema } from 'valibot'
import { ref, watch, type Ref } from 'vue'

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

  /** Wraps what a form does when it is submitted, so that it runs for valid values alone. */
  const whenValid = (submit: () => unknown) => () => (isValid() ? submit() : undefined)

  return { errors, isValid, whenValid }
}
