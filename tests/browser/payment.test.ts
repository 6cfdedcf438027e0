import { expect, test, type Page } from '@playwright/test'
import { signIn } from './signIn'

/** Returns the label of an invoice in the cart, such as `INV123`. */
async function labelOf(page: Page, name: RegExp) {
  const button = page.getByRole('row', { name }).getByRole('button')
  return `INV${(await button.getAttribute('aria-label'))?.replace(/\D/g, '')}`
}

test('PayPal charges the customer only after they approve the payment @phone', async ({ page }) => {
  await signIn(page, '/cart')
  await page.getByRole('checkbox', { name: /Domain renewal/ }).uncheck()
  await page.getByLabel('Currency').selectOption('EUR')
  const amount = page.getByRole('status').filter({ hasText: '€152.10' })
  await expect(amount).toBeVisible()

  const create = page.waitForRequest(/call=create/)
  await page.getByRole('button', { name: 'PayPal: cancel' }).click()
  const labels = [await labelOf(page, /KVM Linux/), await labelOf(page, /Dedicated server/)]
  const back = `${new URL(page.url()).origin}/pay/paypal/${labels.join(',')}/done`
  const item = (name: string, value: string) => ({
    name,
    ...{ quantity: '1', unit_amount: { currency_code: 'EUR', value } },
  })
  expect((await create).postDataJSON()).toEqual({
    amount: '152.10',
    currency: 'EUR',
    items: [
      item(`${labels[0]} (Repeat Invoice: 12) KVM Linux web1.sample.example`, '18.00'),
      item(`${labels[1]} (Repeat Invoice: 4003) Dedicated server metal1.sample.example`, '134.10'),
    ],
    custom: labels.join(','),
    returnURL: back,
    cancelURL: back,
  })

  await page.getByRole('button', { name: 'PayPal: decline' }).click()
  await expect(page.getByText('Declined. Please approve with another')).toBeVisible()
  await expect(page.getByRole('checkbox')).toHaveCount(3)
  await page.getByRole('button', { name: 'PayPal: approve' }).click()
  await expect(page.getByRole('heading', { name: 'Payment Successful!' })).toBeVisible()
  await expect(page.getByText(`Invoice(s): ${labels.join(',')}`)).toBeVisible()
  await page.reload()
  await expect(page.getByRole('heading', { name: 'Payment Successful!' })).toBeVisible()
  await page.getByRole('link', { name: 'Back to Cart' }).click()
  await expect(page.getByRole('checkbox')).toHaveCount(1)
  await page.goto('/')
  await expect(page.getByText('$15.00').first()).toBeVisible()
})

test('a payment provider leads back to the portal, and Back never pays twice', async ({ page }) => {
  await signIn(page, '/cart')
  const domain = page.getByRole('checkbox', { name: /Domain renewal/ })
  await domain.uncheck()
  for (const way of [/Payssion/, /Bitcoin/]) {
    await page.getByRole('radio', { name: way }).check()
    await page.getByRole('button', { name: 'Pay Now $169.00' }).click()
    await expect(page.getByRole('heading', { name: 'Payment provider' })).toBeVisible()
    await page.goBack()
    await expect(page.getByRole('checkbox')).toHaveCount(3)
    await expect(domain).not.toBeChecked()
    // The customer may have paid there. The invoices stay blocked until they choose to pay again. With no invoice
    // selected, all payment methods are disabled.
    await expect(page.getByRole('radio', { name: way })).toBeDisabled()
    await page.getByRole('button', { name: 'Pay again' }).click()
  }
  await page.goForward()
  await page.getByRole('button', { name: 'Pay' }).click()
  await expect(page.getByText(/returned from payment/i)).toBeVisible()
  await expect(page.getByRole('alert')).toContainText(/on its way.*INV\d+, INV\d+/s)
  await page.getByRole('link', { name: 'View Invoices' }).last().click()
  await expect(page.getByRole('row', { name: /Dedicated server/ })).toContainText('Payment of')
})

test('a card is added, verified and charged, and the browser keeps none of its data', async ({ page }) => {
  const traces: string[] = []
  page.on('console', message => traces.push(message.text()))
  await signIn(page, '/cart')
  await page.getByRole('radio', { name: /Credit Card/ }).check()
  await page.getByRole('button', { name: 'Add New Card' }).click()
  await page.getByLabel('Card Number').pressSequentially('4111111111111111')
  await page.getByLabel('Expiry Date').pressSequentially('1229')
  await page.getByLabel('CVV').fill('987')
  await page.getByRole('button', { name: 'Add Credit Card' }).click()

  await page.getByRole('button', { name: 'Verify' }).click()
  await page.getByLabel('Security Code').fill('987')
  await page.getByRole('dialog').getByRole('checkbox').check()
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /Authorization/ })
    .click()
  await page.getByLabel('Amount 1').fill('0.42')
  await page.getByLabel('Amount 2').fill('0.99')
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /Authorization/ })
    .click()
  await expect(page.getByRole('alert')).toContainText('not the amounts')
  await page.getByLabel('Amount 2').fill('0.17')
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /Authorization/ })
    .click()

  await page.getByRole('button', { name: /Pay Now/ }).click()
  await expect(page.getByRole('heading', { name: 'Payment Successful!' })).toBeVisible()
  expect(traces.join('\n')).not.toContain('session-')
  traces.push(await page.evaluate(() => JSON.stringify([localStorage, sessionStorage])))
  expect(traces.join('\n')).not.toMatch(/4111\D?1111|\b987\b/)
})
