import { settings } from '@/core/settings'

function follow(address: string) {
  const link = document.createElement('a')
  link.href = address
  return link
}

/** The hosts that know the customer by his cookies: the portal's and the panel's. */
const ownHosts = ['/', settings.apiBaseUrl].map(address => follow(address).hostname)

/** Whether a browser that loads an address sends the customer's cookies along. */
export const isOwnAddress = (address: string) => ownHosts.includes(follow(address).hostname)

/** What signs out, or in as somebody else, and what the provider does as soon as it is asked. */
const acting = /\/(logout|sudo|apiv2|welcome_email|reset_password)(\.php|\/|$)/i

/** Whether an address acts in the customer's name when he opens it. No link of other people may lead there. */
export function isActingAddress(address: string) {
  // The panel reads "%6Cogout" as "logout".
  const path = follow(address).pathname.replace(/%([2-7][\da-f])/gi, (_, code: string) =>
    String.fromCharCode(parseInt(code, 16)),
  )
  return isOwnAddress(address) && acting.test(path)
}
