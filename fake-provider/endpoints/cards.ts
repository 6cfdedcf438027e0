import { refuse, textOf, type Call, type Endpoints } from '../provider'
import { accountOf } from '../records/account'

/** The two amounts that the provider charges to verify a card. */
const charged = ['0.42', '0.17']

const cardsOf = ({ session }: Call) => accountOf(session).data.ccs
const find = (call: Call) =>
  cardsOf(call)[call.params.index ?? ''] ?? refuse('There is no such card.', { status: 404 })

function verify(call: Call) {
  const card = find(call)
  const { cc_ccv2, amount1, amount2 } = call.body
  if (cc_ccv2 !== undefined) {
    if (!/^\d{3,4}$/.test(textOf(cc_ccv2))) refuse('This security code is wrong.', { as: 'errors' })
    card.verify_charged = true
    return { text: 'Two amounts have been charged.' }
  }
  const told = [amount1, amount2].map(amount => Number(amount).toFixed(2))
  if (!charged.every(amount => told.includes(amount)))
    refuse('These are not the amounts that we have charged.', { as: 'text', status: 200 })
  card.verified = true
  return { text: 'Your card is verified.' }
}

export default {
  'POST /billing/creditcards': call => {
    const digits = textOf(call.body.cc).replace(/\D/g, '')
    if (digits.length < 13) refuse('This card number is too short.', { as: 'messages' })
    const cards = cardsOf(call)
    const index = Math.max(-1, ...Object.keys(cards).map(Number)) + 1
    cards[index] = {
      cc: `************${digits.slice(-4)}`,
      cc_exp: textOf(call.body.cc_exp),
      verify_charged: false,
      verified: false,
    }
    return { index }
  },
  'DELETE /billing/creditcards/:index': call => {
    find(call)
    // eslint-disable-next-line @typescript-eslint/no-dynamic-delete -- the account's cards are a plain record
    delete cardsOf(call)[call.params.index ?? '']
    const { data } = accountOf(call.session)
    if (data.payment_method === `cc${call.params.index}`) data.payment_method = 'paypal'
    return { success: true }
  },
  'POST /billing/creditcards/:index/verify': verify,
} satisfies Endpoints
