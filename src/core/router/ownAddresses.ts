import { settings } from '@/core/settings'

function follow(address: string) {
  const link = document.createElement('a')
  link.href = address
  return link
}

/** The hosts that get the customer's cookies: the portal's and the panel's. */
const ownHosts = ['/', settings.apiBaseUrl].map(address => follow(address).hostname)

/** Whether the browser sends the customer's cookies when it loads an address. */
export const isOwnAddress = (address: string) => ownHosts.includes(follow(address).hostname)

/** Paths that act as soon as they are opened: they sign out, sign in as somebody else, or make the provider act. */
const acting = /\/(logout|sudo|apiv2|welcome_email|reset_password)(\.php|\/|$)/i

/** Whether merely opening an address acts in the customer's name. Links by other people must not lead there. */
export function isActingAddress(address: string) {
  // Decode letters first: the panel reads "%6Cogout" as "logout".
  const path = follow(address).pathname.replace(/%([2-7][\da-f])/gi, (_, code: string) =>
    String.fromCharCode(parseInt(code, 16)),
  )
  return isOwnAddress(address) && acting.test(path)
}
