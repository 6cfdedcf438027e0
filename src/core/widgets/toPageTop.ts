/** Shows a page from its top and puts the keyboard there, as after a navigation. */
export function toPageTop() {
  window.scrollTo(0, 0)
  document.querySelector<HTMLElement>('h1[tabindex]')?.focus({ preventScroll: true })
}
