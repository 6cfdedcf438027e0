import { textOf, type Endpoints, type OpenCall } from '../provider'
import { panelService } from './services'

/** The panel keeps the note on a relay at its own address, which the portal's page shares. */
export const open = {
  'POST /mail/:id': call => {
    Object.assign(panelService(call, 'mail').service, { mail_comment: textOf(call.body.comment) })
    return { success: true }
  },
} satisfies Endpoints<OpenCall>
