function grow(field: HTMLTextAreaElement) {
  if (CSS.supports('field-sizing', 'content')) return
  field.style.height = 'auto'
  const { offsetHeight, clientHeight, scrollHeight } = field
  field.style.height = `${scrollHeight + offsetHeight - clientHeight}px`
}

/** Makes a textarea as high as its text, in browsers that don't support `field-sizing: content`. */
export const vGrow = { mounted: grow, updated: grow }
