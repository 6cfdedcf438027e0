function grow(field: HTMLTextAreaElement) {
  if (CSS.supports('field-sizing', 'content')) return
  field.style.height = 'auto'
  const { offsetHeight, clientHeight, scrollHeight } = field
  field.style.height = `${scrollHeight + offsetHeight - clientHeight}px`
}

/** A field that is as high as its text; most browsers do so themselves with `field-sizing: content`. */
export const vGrow = { mounted: grow, updated: grow }
