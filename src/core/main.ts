import { createPortal } from './createPortal'
import { tabStorage } from './stores/browserStorage'
import './styles/portal.css'

// When going back, a browser may restore the page from its back/forward cache. It could then show the data of a
// customer who has signed out, or show paid invoices as unpaid.
addEventListener('pageshow', ({ persisted }) => {
  if (!persisted) return
  document.body.hidden = true
  location.reload()
})

// Don't use a top-level await here: the screens' built files import this one and can't run before it has finished.
void createPortal().then(portal => {
  portal.mount('#app')
  // Allow `public/restart.js` to reload the page again if the portal fails to start another time.
  tabStorage.removeItem('restarted')
})
