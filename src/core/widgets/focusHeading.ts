/** Focuses the page's heading after new content has appeared, so that screen readers start reading there. */
export function focusHeading() {
  const page = document.querySelector<HTMLElement>('main')
  const heading = page?.querySelector<HTMLElement>('h1, h2') ?? page
  if (!heading) return
  heading.tabIndex = -1
  heading.focus({ preventScroll: true })
}
