import type { MessageKey } from '@/core/messages/translator'
import { serviceRoute } from '@/core/services/addresses'
import { serviceModules } from '@/core/services/modules'

export interface MenuLink {
  link: string
  icon: string
  text: MessageKey
}

export interface MenuGroup {
  menu: 'billing' | 'settings'
  icon: string
  text: MessageKey
  /** The paths of the group's pages, without the leading slash. */
  activecheck: string[]
}

export type MenuItem = MenuLink | MenuGroup

const link = (path: string, icon: string, key: string): MenuLink => ({
  link: path,
  icon,
  text: `common.menu.${key}`,
})

const services = Object.entries(serviceModules).flatMap(([module, kind]) => {
  if (!kind?.isInMenu) return []
  const entry = { link: serviceRoute(module), icon: kind.icon, text: kind.name }
  return module === 'domains' ? [entry, link('/dns', 'fas fa-atom', 'dnsManager')] : [entry]
})

const main: MenuItem[] = [
  link('/', 'fas fa-tachometer-alt', 'dashboard'),
  ...services,
  link('/affiliate', 'fas fa-handshake', 'affiliateSystem'),
  link('/tickets', 'fas fa-ticket-alt', 'tickets'),
  {
    menu: 'billing',
    icon: 'fas fa-file-invoice',
    text: 'common.menu.billing',
    activecheck: ['cart', 'invoices', 'payment_types', 'prepays'],
  },
  {
    menu: 'settings',
    icon: 'fas fa-cog',
    text: 'common.menu.settings',
    activecheck: ['account/settings', 'account/username', 'account/pass'],
  },
]

const billing = [
  link('/cart', 'fas fa-shopping-cart', 'cart'),
  link('/invoices', 'fas fa-receipt', 'viewInvoices'),
  link('/payment_types', 'fas fa-credit-card', 'creditCards'),
  link('/prepays', 'fas fa-cash-register', 'prePaidFunds'),
]

const settings = [
  link('/account/settings', 'fas fa-user-shield', 'accountSettings'),
  link('/account/username', 'fas fa-user-edit', 'changeLogin'),
  link('/account/pass', 'fas fa-user-lock', 'changePassword'),
]

export const menuItems = { main, billing, settings }

/** Whether a path is one of the listed pages or below one of them. */
export function isActiveSection(activecheck: string[], path: string) {
  const page = path.replace(/^\//, '')
  return activecheck.some(entry => page === entry || page.startsWith(`${entry}/`))
}
