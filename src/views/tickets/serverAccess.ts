import type { CustomValues } from './ticketRecords'

/** The customer's consent and credentials for support to sign in to their server. */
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

/** Reads the access settings from a ticket's custom fields. A missing field keeps its value in `known`. */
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

/** Returns the settings that may be sent. Without consent, these are only values that the provider already has. */
export function permittedAccess(given: ServerAccess, stored = noAccess()): ServerAccess {
  // Withdrawing consent also deletes the stored credentials.
  if (stored.allowAccess && !given.allowAccess) return noAccess()
  const text = (field: 'clientIp' | 'rootPassword' | 'sudoUser' | 'sudoPassword' | 'sshPort') =>
    given.allowAccess || given[field] === stored[field] ? given[field] : ''
  const sudoUser = text('sudoUser')
  return {
    ...given,
    clientIp: text('clientIp'),
    rootPassword: text('rootPassword'),
    sudoUser,
    // Together, a stored sudo user and password mean that root is restricted (see `storedAccess`).
    sudoPassword: given.isRootRestricted || !sudoUser ? text('sudoPassword') : '',
    sshPort: text('sshPort'),
  }
}

/** `ServerAccess` in the API's format. */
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
