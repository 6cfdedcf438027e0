import { createPortal } from './createPortal'
import { tabStorage } from './stores/browserStorage'
import './styles/portal.css'

// Going Back, a browser may show a page as it was left: with a customer who has signed out, or debts that are paid.
addEventListener('pageshow', ({ persisted }) => {
  if (!persisted) return
  document.body.hidden = true
  location.reload()
})

// Not awaited: the screens' files need this one to have run before they can.
void createPortal().then(portal => {
  portal.mount('#app')
  // The next blank page is loaded once more, too (see `public/restart.js`).
  tabStorage.removeItem('restarted')
})
