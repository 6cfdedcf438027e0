/** Focuses the main input of a screen. Browsers apply `autofocus` only once per page load. */
export const vFocus = { mounted: (input: HTMLElement) => input.focus({ preventScroll: true }) }
