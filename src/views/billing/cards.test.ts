import userEvent from '@testing-library/user-event'
import { screen, waitFor, within } from '@testing-library/vue'
import { expect, it, vi } from 'vitest'
import { accountOf } from '#fake-provider/records/account'
import { closePortal, openScreen, signInAs } from '#tests/openScreen'
import { press } from '#tests/press'
import { changeAnswer, requests, sent, tellProvider } from '#tests/provider'
import { useAccountStore } from '@/core/stores/accountStore'

const type = async (label: string | RegExp, text: string) =>
  userEvent.type(await screen.findByLabelText(label), text)

async function addCard() {
  await press('Add New Card')
  await type('Card Number', '4111111111111111')
  // Cards show a two-digit year.
  await type('Expiry Date', '1229')
  await type('CVV', '987')
  await press('Add Credit Card')
}

async function sendAuthorization() {
  await press('Verify')
  await type(/Security Code/, '987')
  await userEvent.click(screen.getByLabelText(/I accept/))
  await press('Send Authorization')
}

it('adds a card and verifies it with the two charged amounts', async () => {
  await openScreen('/payment_types')
  await addCard()
  expect(sent('POST /billing/creditcards')).toMatchObject([
    { cc: '4111-1111-1111-1111', cc_exp: '12/2029', cc_ccv2: '987', city: 'Portland' },
  ])
  await sendAuthorization()
  await type('Amount 1', '0,42')
  await type('Amount 2', '0.99')
  await press('Complete Authorization')
  await screen.findByText('These are not the amounts that we have charged.')
  await userEvent.clear(screen.getByLabelText('Amount 2'))
  await type('Amount 2', '0,17')
  await press('Complete Authorization')
  await waitFor(() => expect(screen.getAllByText('Verified')).toHaveLength(2))

  await userEvent.click(await screen.findByRole('radio', { name: /Credit Card \*+1111/ }))
  await userEvent.click(screen.getByRole('switch'))
  await press('Save')
  await waitFor(() => expect(requests.at(-1)?.address).toBe('/account'))
  expect(sent('POST /billing/payment_method')).toEqual([{ payment_method: 'cc1', cc_auto: '1' }])
})

it('never logs or stores the card number or the security code', async () => {
  const lines = (['info', 'warn', 'log', 'error'] as const).map(level => vi.spyOn(console, level))
  await openScreen('/payment_types')
  tellProvider('fail', '/creditcards')
  await addCard()
  await screen.findByText(/can't tell whether.*look at your list of cards/)
  tellProvider('normal')
  await press('Add Credit Card')
  await sendAuthorization()
  await screen.findByLabelText('Amount 1')
  const written = JSON.stringify([lines.map(({ mock }) => mock.calls), localStorage, sessionStorage])
  expect(written).not.toMatch(/4111|\b987\b/)
})

it('reports an unknown outcome if a charge ends in a server error, and goes on once the account shows it', async () => {
  const { ccs } = accountOf(signInAs('kim')).data
  await openScreen('/payment_types', { as: null })
  await addCard()
  await screen.findByText('Not Verified')
  tellProvider('fail', '/verify')
  await sendAuthorization()
  await screen.findByText(/look at your card's statement before you try again/)
  expect(screen.getByLabelText(/Security Code/)).toHaveProperty('value', '987')

  ccs[1]!.verify_charged = true
  await press('Send Authorization')
  await screen.findByLabelText('Amount 1')

  // The card is removed in another tab.
  Reflect.deleteProperty(ccs, 1)
  await type('Amount 1', '0.42')
  await type('Amount 2', '0.17')
  await press('Complete Authorization')
  // The form closes because the card is gone, and a dialog reports the unknown outcome.
  await screen.findByText(/look at your list of cards/)
  await press('OK')
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
})

it("doesn't charge a card twice for its verification, even if the account doesn't report the charge", async () => {
  changeAnswer('/account', account => {
    const { ccs } = account.data as { ccs: Record<string, object> }
    for (const card of Object.values(ccs)) Reflect.deleteProperty(card, 'verify_charged')
    return account
  })
  await openScreen('/payment_types')
  await addCard()
  await sendAuthorization()
  await screen.findByLabelText('Amount 1')
  await waitFor(() => expect(requests.at(-1)?.address).toBe('/account'))
  closePortal()
  await openScreen('/payment_types', { as: null })
  await press('Verify')
  await type('Amount 1', '0.42')
  await type('Amount 2', '0.17')
  await press('Complete Authorization')
  await waitFor(() => expect(screen.getAllByText('Verified')).toHaveLength(2))
  expect(sent('POST /billing/creditcards/1/verify')).toEqual([
    { cc_ccv2: '987' },
    { amount1: '0.42', amount2: '0.17' },
  ])

  // After the same card is removed and added again, it has to be charged again.
  await userEvent.click(screen.getByRole('button', { name: /Remove this Credit Card.*1111/ }))
  await press('Yes, delete it.')
  await waitFor(() => expect(screen.getAllByText('Verified')).toHaveLength(1))
  await addCard()
  await sendAuthorization()
})

it('keeps the verification dialog open until the provider has answered, so that the card is charged once', async () => {
  await openScreen('/payment_types')
  await addCard()
  tellProvider('silent', '/verify')
  await sendAuthorization()
  const dialog = screen.getByRole('dialog')
  dialog.dispatchEvent(new Event('cancel', { cancelable: true }))
  await userEvent.click(within(dialog).getByRole('button', { name: 'Cancel' }))
  expect(screen.getByRole('dialog')).toBe(dialog)
})

it('offers to add a card if the account has neither cards nor a payment method', async () => {
  const { data } = accountOf(signInAs('kim'))
  for (const field of ['ccs', 'payment_method', 'cc_auto']) Reflect.deleteProperty(data, field)
  await openScreen('/payment_types', { as: null })
  await screen.findByText(/You have 0 credit cards/)
  expect(screen.getByRole('radio', { name: /PayPal/ })).toHaveProperty('checked', true)
  screen.getByRole('button', { name: 'Add New Card' })
  expect(screen.getByRole('switch')).toHaveProperty('disabled', true)
})

it('removes a card only after the customer has confirmed it', async () => {
  const { data } = accountOf(signInAs('kim'))
  data.ccs = { 2: data.ccs[0]! }
  await openScreen('/payment_types', { as: null })
  const remove = () => press(/Remove this Credit Card/)
  await remove()
  expect((await screen.findByRole('dialog')).textContent).toMatch(/\*4242 \?/)
  await userEvent.click(within(screen.getByRole('dialog')).getByRole('button', { name: 'Cancel' }))
  expect(requests.filter(({ method }) => method === 'DELETE')).toEqual([])

  await remove()
  await press('Yes, delete it.')
  await screen.findByText(/You have 0 credit cards/)
})

it("doesn't remove another card that has taken the index of the confirmed one", async () => {
  const { data } = accountOf(signInAs('kim'))
  data.ccs[1] = { ...data.ccs[0]!, cc: '************1881' }
  await openScreen('/payment_types', { as: null })
  await userEvent.click(await screen.findByRole('button', { name: /Remove this Credit Card.*4242/ }))
  // The first card is removed in another tab, and the second one takes its index.
  data.ccs = { 0: data.ccs[1] }
  await useAccountStore().load()
  await press('Yes, delete it.')
  expect(requests.filter(({ method }) => method === 'DELETE')).toEqual([])
})

it("shows why a card can't be removed", async () => {
  await openScreen('/payment_types')
  tellProvider('refuse', '/creditcards')
  await press(/Remove this Credit Card/)
  await press('Yes, delete it.')
  await screen.findByText('This is not possible now.')
})

it("doesn't save a removed card as the preferred payment method", async () => {
  await openScreen('/payment_types')
  await userEvent.click(await screen.findByRole('radio', { name: /4242/ }))
  await userEvent.click(screen.getByRole('switch'))
  await press(/Remove this Credit Card/)
  await press('Yes, delete it.')
  await screen.findByText(/You have 0 credit cards/)
  await press('Save')
  expect(sent('POST /billing/payment_method')).toEqual([])
  await userEvent.click(screen.getByRole('radio', { name: /PayPal/ }))
  await press('Save')
  expect(sent('POST /billing/payment_method')).toEqual([{ payment_method: 'paypal', cc_auto: '0' }])
})

it('selects a card when automatic charges are switched on without a primary card', async () => {
  Object.assign(accountOf(signInAs('kim')).data, { cc: '', payment_method: 'paypal' })
  await openScreen('/payment_types', { as: null })
  await userEvent.click(await screen.findByRole('switch'))
  expect(screen.getByRole('radio', { name: /4242/ })).toHaveProperty('checked', true)
  await userEvent.click(screen.getByRole('radio', { name: /PayPal/ }))
  expect(screen.getByRole('switch')).toHaveProperty('checked', false)
})

it('marks one of two cards with the same last digits as primary, and saves unchanged settings', async () => {
  const { data } = accountOf(signInAs('kim'))
  Object.assign(data, { payment_method: 'cc1', cc_auto: 1 })
  data.ccs[1] = { ...data.ccs[0]!, cc_exp: '09/2031' }
  data.ccs[2] = { ...data.ccs[0]!, cc: '************1881', verified: false }
  await openScreen('/payment_types', { as: null })
  const primary = await screen.findByText('Primary')
  expect(primary.closest('li')?.textContent).toMatch('09/2031')
  expect(screen.getAllByRole('radio')).toHaveLength(3)
  await press('Save')
  expect(sent('POST /billing/payment_method')).toEqual([{ payment_method: 'cc1', cc_auto: '1' }])
})

it("shows an error if the cards can't be reloaded", async () => {
  await openScreen('/payment_types')
  await screen.findByText('Verified')
  tellProvider('fail', '/account')
  await addCard()
  await screen.findByText(/cards could not be loaded/)
  tellProvider('normal')
  await press('Try again')
  await screen.findByText('Not Verified')
})
