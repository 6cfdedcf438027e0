/** Puts the keyboard into the one input that a screen is for. The browser heeds `autofocus` only once a page. */
export const vFocus = { mounted: (input: HTMLElement) => input.focus({ preventScroll: true }) }
