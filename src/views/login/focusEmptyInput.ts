/** Puts the cursor where the customer types next: into the first input without a value. */
export function focusEmptyInput(form: HTMLElement | null, inputs = 'input') {
  Array.from(form?.querySelectorAll<HTMLInputElement>(inputs) ?? [])
    .find(({ value }) => !value)
    ?.focus()
}
