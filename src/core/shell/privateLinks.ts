import { onScopeDispose } from 'vue'
import { useAuthStore } from '@/core/stores/authStore'

const isSelected = (element: Element) => getSelection()?.containsNode(element, true) === true

/**
 * Paper is handed on, and so are a page that is saved as a PDF and a table that is pasted into a mail. What opens the
 * customer's session, such as the links to his invoices, has no address there.
 */
export function usePrivateLinks() {
  const auth = useAuthStore()
  let disarmed: [element: Element, address: string][] = []

  const findPrivate = () =>
    [...document.links].filter(
      link => auth.sessionId && link.getAttribute('href')?.includes(encodeURIComponent(auth.sessionId)),
    )

  function restore() {
    for (const [element, address] of disarmed) element.setAttribute('href', address)
    disarmed = []
  }

  function disarm(elements: Element[]) {
    restore()
    disarmed = elements.map(element => [element, element.getAttribute('href') ?? ''])
    for (const element of elements) element.removeAttribute('href')
  }

  const print = () => disarm(findPrivate())

  /** The browser copies as soon as everybody has heard of it. */
  function copy() {
    disarm(findPrivate().filter(isSelected))
    setTimeout(restore)
  }

  /** What is dragged was already taken down. */
  function drag(event: DragEvent) {
    const isDragged = (element: Element) => element.contains(event.target as Node) || isSelected(element)
    if (findPrivate().some(isDragged)) event.preventDefault()
  }

  const listening = new AbortController()
  const { signal } = listening
  addEventListener('beforeprint', print, { signal })
  addEventListener('afterprint', restore, { signal })
  addEventListener('copy', copy, { signal })
  addEventListener('cut', copy, { signal })
  addEventListener('dragstart', drag, { signal })
  onScopeDispose(() => listening.abort())
}
