import type { App } from 'vue'
import { connectSession } from '@/core/api/apiClient'
import { createPortal } from '@/core/createPortal'
import { openDialogs } from '@/core/dialogs/dialogs'
import { router } from '@/core/router/router'
import { provider } from './provider'

let portal: App | undefined

/** Stores a session for a sample customer in the browser: `kim` for kim@example.com. */
export function signInAs(name: string) {
  const customer = provider.customers.find(({ login }) => login.startsWith(`${name}@`))
  if (!customer) throw new Error(`There is no sample customer ${name}`)
  const session = provider.openSession(customer)
  const { account_id, login: account_lid } = customer
  localStorage.setItem('sessionId', session.id)
  localStorage.setItem(
    'user',
    JSON.stringify({ sessionId: session.id, account_id, account_lid, name: customer.name }),
  )
  return session
}

/** Opens the portal at a path as a sample customer. Pass `{ as: null }` for a visitor, or after `signInAs`. */
export async function openScreen(path: string, { as = 'kim' }: { as?: string | null } = {}) {
  if (as) signInAs(as)
  history.replaceState(null, '', path)
  // The router read the address when it was created. This event makes it read the new one.
  dispatchEvent(new PopStateEvent('popstate'))
  document.body.innerHTML = '<div id="app"></div>'
  portal = await createPortal()
  portal.mount('#app')
  await router.isReady()
  return router
}

export function closePortal() {
  portal?.unmount()
  portal = undefined
  // Make pending responses stale. An account that arrives late would change the language of the next test.
  connectSession({
    credential: () => ({ sessionId: 'closed', apiKey: null }),
    end: () => Promise.resolve(),
  })
  openDialogs.splice(0)
}
