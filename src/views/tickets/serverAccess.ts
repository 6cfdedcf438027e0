import type { CustomValues } from './ticketRecords'

/** How support may enter the customer's server. */
export interface ServerAccess {
  isAllowed: boolean
  ip: string
  rootPassword: string
  isRootRestricted: boolean
  sudoUser: string
  sudoPassword: string
  sshPort: string
}

export const noAccess = (): ServerAccess => ({
  isAllowed: false,
  ip: '',
  rootPassword: '',
  isRootRestricted: false,
  sudoUser: '',
  sudoPassword: '',
  sshPort: '',
})

/** What a ticket has stored of it; a value that an answer lacks stays as it was known. */
export function storedAccess(values: CustomValues, known = noAccess()): ServerAccess {
  const text = (number: number, otherwise: string) => values[number]?.fieldvalue ?? otherwise
  const stored = {
    ip: text(5, known.ip),
    rootPassword: text(6, known.rootPassword),
    sudoUser: text(8, known.sudoUser),
    sudoPassword: text(9, known.sudoPassword),
    sshPort: text(10, known.sshPort),
    isAllowed: text(11, known.isAllowed ? 'y' : 'n') === 'y',
  }
  return { ...stored, isRootRestricted: Boolean(stored.sudoUser && stored.sudoPassword) }
}

/** What may leave the browser. Without the customer's consent nothing does that the provider hasn't stored already. */
export function permittedAccess(given: ServerAccess, stored = noAccess()): ServerAccess {
  // Who takes his consent back takes back what he gave with it.
  if (stored.isAllowed && !given.isAllowed) return noAccess()
  const text = (field: 'ip' | 'rootPassword' | 'sudoUser' | 'sudoPassword' | 'sshPort') =>
    given.isAllowed || given[field] === stored[field] ? given[field] : ''
  const sudoUser = text('sudoUser')
  return {
    ...given,
    ip: text('ip'),
    rootPassword: text('rootPassword'),
    sudoUser,
    // A stored pair of user and password means that root is restricted.
    sudoPassword: given.isRootRestricted || !sudoUser ? text('sudoPassword') : '',
    sshPort: text('sshPort'),
  }
}

/** As the provider takes it. */
export const accessFields = (access: ServerAccess) => ({
  server_access: access.isAllowed ? 'y' : 'n',
  ip: access.ip,
  root_pass: access.rootPassword,
  is_root: access.isRootRestricted ? 'y' : 'n',
  sudo_user: access.sudoUser,
  sudo_pass: access.sudoPassword,
  port_no: access.sshPort,
})
