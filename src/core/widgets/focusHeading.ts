/** Takes the keyboard, and who listens to the page, to where something new begins on it. */
export function focusHeading() {
  const page = document.querySelector<HTMLElement>('main')
  const heading = page?.querySelector<HTMLElement>('h1, h2') ?? page
  if (!heading) return
  heading.tabIndex = -1
  heading.focus({ preventScroll: true })
}
