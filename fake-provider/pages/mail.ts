import { textOf, type Endpoints, type OpenCall } from '../provider'
import { panelService } from './services'

/** The panel saves the comment on a mail service. The portal has a page at the same address. */
export const open = {
  'POST /mail/:id': call => {
    Object.assign(panelService(call, 'mail').service, { mail_comment: textOf(call.body.comment) })
    return { success: true }
  },
} satisfies Endpoints<OpenCall>
