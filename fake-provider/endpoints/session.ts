import { sampleCode } from '../customers'
import { refuse, type Customer, type Endpoints, type OpenCall, type Session } from '../provider'

const gravatar = '/provider/avatar.svg'

/** Returns a captcha image that shows the sample code. */
const captcha = () =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" width="160" height="50"><rect width="160" height="50" fill="#eef1ff"/>
<path d="M0 ${10 + Math.floor(Math.random() * 30)}L160 25" stroke="#91a7ff" stroke-width="2"/>
<text x="80" y="34" text-anchor="middle" font-family="monospace" font-size="28" letter-spacing="4">${sampleCode}</text></svg>`,
  )}`

export const signedIn = ({ id, customer }: Session) => ({
  sessionId: id,
  account_id: String(customer.account_id),
  account_lid: customer.login,
  ima: 'client',
  name: customer.name,
  gravatar,
})

function checkCode(code: unknown, field: string, request: string) {
  if (!code) refuse(request, { field })
  if (code !== sampleCode) refuse('This code is wrong. Please enter the current one.', { field })
}

function checkExtras({ asksFor }: Customer, { body }: OpenCall) {
  if (asksFor === 'tfa') checkCode(body.tfa, 'tfa', 'Please enter the code from your authenticator.')
  if (asksFor === 'verify')
    checkCode(body.verify, 'verify', 'Please enter the code that we have sent to your e-mail address.')
  if (asksFor === 'captcha') checkCode(body.captcha, 'captcha', 'Please enter the digits of the image.')
}

function signIn(call: OpenCall) {
  const { provider, body } = call
  const customer = provider.customers.find(({ login }) => login === body.login)
  if (customer?.password !== body.passwd || !customer) {
    return refuse('The login or the password is wrong.', { status: 401 })
  }
  if (customer.isLocked) refuse('This account is locked. Please write to support.', { status: 403 })
  checkExtras(customer, call)
  return signedIn(provider.openSession(customer))
}

function signUp({ provider, body }: OpenCall) {
  const login = String(body.login)
  const password = String(body.passwd)
  if (!login.includes('@')) refuse('Please enter an e-mail address.')
  if (provider.customers.some(customer => customer.login === login))
    refuse('This e-mail address has an account already.')
  if (password.length < 8) refuse('This password is too short.')
  if (!body.tos) refuse('Please accept the terms of service.')
  if (!body['cf-turnstile-response']) refuse('Please solve the captcha.', { field: 'captcha' })
  checkCode(
    body.email_confirmation,
    'email_confirmation',
    'Please enter the code that we have sent to your e-mail address.',
  )
  const name = login.split('@')[0] ?? login
  const customer = { login, password, name, account_id: provider.nextId(), shows: 'signed up', isEmpty: true }
  provider.customers.push(customer)
  return signedIn(provider.openSession(customer))
}

export const open = {
  'GET /login': () => ({
    logo: '/images/halvex.svg',
    captcha: captcha(),
    language: 'en-US',
    counts: { vps: 18250, websites: 42100, servers: 3975 },
  }),
  'POST /login': signIn,
  'POST /signup': signUp,
  'GET /captcha': () => ({ captcha: captcha() }),
  'GET /logout': ({ provider, context }) => {
    provider.sessions.delete(context.req.header('sessionid') ?? '')
    return { success: true }
  },
} satisfies Endpoints<OpenCall>

export default {
  'GET /info': () => ({ modules: {}, services: {}, serviceTypes: {}, serviceCategories: {} }),
} satisfies Endpoints
