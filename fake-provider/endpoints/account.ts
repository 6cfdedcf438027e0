import { isAddress, isStrong } from '../checks'
import { sampleCode } from '../customers'
import { refuse, textOf, type Endpoints } from '../provider'
import { accountOf } from '../records/account'

const isFilledIn = (value: unknown) => !['""', '{}'].includes(JSON.stringify(value))

export default {
  // Empty fields are omitted, including an empty list of payment cards.
  'GET /account': ({ session }) => {
    const { data, ...answer } = accountOf(session)
    const known = Object.entries(data).filter(([, value]) => isFilledIn(value))
    return { ...answer, data: Object.fromEntries(known) }
  },
  'POST /account': ({ session, body }) => {
    Object.assign(accountOf(session).data, body)
    return { success: true }
  },
  'PATCH /account': ({ session, body }) => {
    Object.assign(accountOf(session).data, body)
    return { success: true }
  },

  'POST /account/password': ({ session, body }) => {
    const password = textOf(body.password)
    if (!isStrong(password)) refuse('This password is too weak.', { as: 'numberedErrors' })
    session.customer.password = password
    return { success: true }
  },
  'POST /account/features': ({ session, body }) => {
    Object.assign(accountOf(session).data, body)
    return { success: true }
  },
  'POST /account/apikey': ({ session }) => {
    const { data } = accountOf(session)
    data.api_key = crypto.randomUUID().replaceAll('-', '')
    return data.api_key
  },
  'POST /account/sshkey': ({ session, body }) => {
    const key = textOf(body.sshKey).trim()
    if (key && !/^(ssh-|ecdsa-)\S+ \S+/.test(key))
      refuse('This is no SSH public key.', { as: 'text', status: 200 })
    accountOf(session).data.ssh_key = key
    return { success: true }
  },

  'POST /account/iplimits': ({ session, body }) => {
    const [start, end] = [textOf(body.start), textOf(body.end)]
    if (!isAddress(start) || !isAddress(end)) refuse('This is no range of IP addresses.', { as: 'messages' })
    accountOf(session).limits.push({ start, end, restrict: textOf(body.restrict) })
    return { success: true }
  },
  'PATCH /account/iplimits': ({ session, body }) => {
    const { limits } = accountOf(session)
    const position = limits.findIndex(({ start, end }) => start === body.start && end === body.end)
    if (position < 0) refuse('There is no such range.')
    limits.splice(position, 1)
    return { success: true }
  },

  // Stored on the customer, not in the session's records, because it must apply to the next sign-in.
  'POST /account/2fa': ({ session, body }) => {
    if (body['2fa_google_code'] !== sampleCode)
      refuse('This code is wrong. Please enter the current one.', { status: 200 })
    session.customer.asksFor = 'tfa'
    accountOf(session).data['2fa_google_enabled'] = true
    return { success: true }
  },

  'DELETE /account/oauth/:provider': ({ session, params }) => {
    const linked = accountOf(session).oauthconfig.providers[params.provider ?? '']
    if (!linked?.linked) refuse('This account is not linked.')
    else linked.linked = false
    return { success: true }
  },
  'GET /account/oauth/:provider/logout': () => ({ success: true }),
} satisfies Endpoints
