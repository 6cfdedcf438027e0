import { nextTick } from 'vue'

/** Focuses the first empty input. Waits for the next render, because the input may be about to appear. */
export async function focusEmptyInput(form: HTMLElement | null, inputs = 'input') {
  await nextTick()
  Array.from(form?.querySelectorAll<HTMLInputElement>(inputs) ?? [])
    .find(({ value }) => !value)
    ?.focus()
}
