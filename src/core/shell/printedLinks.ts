import { onScopeDispose } from 'vue'
import { useAuthStore } from '@/core/stores/authStore'

/**
 * Paper is handed on, and so is a page that is saved as a PDF, where links can still be followed. Those that open the
 * customer's session, such as the ones to his invoices, are plain text there.
 */
export function usePrintedLinks() {
  const auth = useAuthStore()
  let disarmed: [link: Element, address: string][] = []

  function disarm() {
    const links = [...document.querySelectorAll<HTMLAnchorElement>('a[href]')]
    disarmed = links
      .filter(({ href }) => auth.sessionId && href.includes(encodeURIComponent(auth.sessionId)))
      .map(link => [link, link.href])
    for (const [link] of disarmed) link.removeAttribute('href')
  }

  function restore() {
    for (const [link, address] of disarmed) link.setAttribute('href', address)
    disarmed = []
  }

  addEventListener('beforeprint', disarm)
  addEventListener('afterprint', restore)
  onScopeDispose(() => {
    removeEventListener('beforeprint', disarm)
    removeEventListener('afterprint', restore)
  })
}
