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
export function storedAccess(values: CustomValues = {}, known = noAccess()): ServerAccess {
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

/** As the provider takes it. Without the customer's consent nothing of it leaves the browser. */
export function accessFields(given: ServerAccess) {
  const { isAllowed, isRootRestricted, ip, rootPassword, sudoUser, sudoPassword, sshPort } = given.isAllowed
    ? given
    : noAccess()
  return {
    server_access: isAllowed ? 'y' : 'n',
    ip,
    root_pass: rootPassword,
    is_root: isRootRestricted ? 'y' : 'n',
    sudo_user: sudoUser,
    // A stored pair of user and password means that root is restricted.
    sudo_pass: isRootRestricted ? sudoPassword : '',
    port_no: sshPort,
  }
}
