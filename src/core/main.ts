import { createPortal } from './createPortal'
import './styles/portal.css'

const portal = await createPortal()
portal.mount('#app')
