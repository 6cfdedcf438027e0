import { nextTick } from 'vue'

/** Puts the cursor where the customer types next: into the first input without a value, which may be about to appear. */
export async function focusEmptyInput(form: HTMLElement | null, inputs = 'input') {
  await nextTick()
  Array.from(form?.querySelectorAll<HTMLInputElement>(inputs) ?? [])
    .find(({ value }) => !value)
    ?.focus()
}
