import type { CustomValues } from './ticketRecords'

/** How support may enter the customer's server. */
export interface ServerAccess {
  allowAccess: boolean
  clientIp: string
  rootPassword: string
  isRootRestricted: boolean
  sudoUser: string
  sudoPassword: string
  sshPort: string
}

export const noAccess = (): ServerAccess => ({
  allowAccess: false,
  clientIp: '',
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
    clientIp: text(5, known.clientIp),
    rootPassword: text(6, known.rootPassword),
    sudoUser: text(8, known.sudoUser),
    sudoPassword: text(9, known.sudoPassword),
    sshPort: text(10, known.sshPort),
    allowAccess: text(11, known.allowAccess ? 'y' : 'n') === 'y',
  }
  return { ...stored, isRootRestricted: Boolean(stored.sudoUser && stored.sudoPassword) }
}

/** What may leave the browser. Without the customer's consent nothing does that the provider hasn't stored already. */
export function permittedAccess(given: ServerAccess, stored = noAccess()): ServerAccess {
  // Who takes his consent back takes back what he gave with it.
  if (stored.allowAccess && !given.allowAccess) return noAccess()
  const text = (field: 'clientIp' | 'rootPassword' | 'sudoUser' | 'sudoPassword' | 'sshPort') =>
    given.allowAccess || given[field] === stored[field] ? given[field] : ''
  const sudoUser = text('sudoUser')
  return {
    ...given,
    clientIp: text('clientIp'),
    rootPassword: text('rootPassword'),
    sudoUser,
    // A stored pair of user and password means that root is restricted.
    sudoPassword: given.isRootRestricted || !sudoUser ? text('sudoPassword') : '',
    sshPort: text('sshPort'),
  }
}

/** As the provider takes it. */
export interface TicketAccessSettings {
  server_access: 'y' | 'n'
  ip: string
  root_pass: string
  is_root: 'y' | 'n'
  sudo_user: string
  sudo_pass: string
  port_no: string
}

export const accessSettings = (access: ServerAccess): TicketAccessSettings => ({
  server_access: access.allowAccess ? 'y' : 'n',
  ip: access.clientIp,
  root_pass: access.rootPassword,
  is_root: access.isRootRestricted ? 'y' : 'n',
  sudo_user: access.sudoUser,
  sudo_pass: access.sudoPassword,
  port_no: access.sshPort,
})
