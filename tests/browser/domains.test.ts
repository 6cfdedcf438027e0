import { expect, test, type Page } from '@playwright/test'
import { signIn } from './signIn'

async function search(page: Page, name: string) {
  await page.getByRole('textbox', { name: 'Domain' }).fill(name)
  await page.getByRole('main').getByRole('button', { name: 'Search' }).click()
}

async function placeAndPay(page: Page) {
  await page.getByLabel(/I have read the terms/).check()
  await page.getByRole('button', { name: 'Place Order' }).click()
  await expect(page).toHaveURL(/\/cart\/\d+$/)
  await page.getByRole('radio', { name: /Prepaid Funds/ }).check()
  await page.getByRole('button', { name: /Pay Now/ }).click()
  await expect(page.getByText(/returned from payment|Payment Successful/i).first()).toBeVisible()
}

test('a free domain is registered after a refusal, paid and active; a taken one is transferred @phone', async ({
  page,
}) => {
  await signIn(page, '/domains/order')
  await search(page, 'sample-garden.shop')
  await expect(page.getByText('You can register it for $4.00')).toBeVisible()
  await page.getByRole('link', { name: 'Register sample-garden.shop' }).click()
  await page.getByLabel('Phone').fill('555 0102')
  await page.getByRole('button', { name: 'Continue' }).click()
  await expect(page.getByRole('dialog')).toContainText('must begin with a plus sign')
  await page.getByRole('button', { name: 'OK' }).click()
  await page.getByLabel('Phone').fill('+1 555 0102')
  await page.getByRole('button', { name: 'Continue' }).click()
  await placeAndPay(page)

  await page.goto('/domains')
  await page.getByRole('link', { name: 'sample-garden.shop' }).click()
  await expect(page.getByText('Status is: Active')).toBeVisible()

  await page.goto('/domains/order')
  await search(page, 'taken-garden.com')
  await page.getByRole('link', { name: 'Transfer taken-garden.com' }).click()
  await page.getByLabel('EPP Code').fill('Garden-2026')
  await page.getByRole('button', { name: 'Continue' }).click()
  await placeAndPay(page)
})

test('every screen of a domain reports a failed load, and loads after "Try again"', async ({
  page,
  context,
  baseURL,
}) => {
  await signIn(page, '/domains/10040')
  const tell = (behaviour: string) =>
    context.addCookies([{ name: 'provider', value: encodeURIComponent(behaviour), url: baseURL ?? '' }])
  const screens = {
    Renew: 'Renewal Cost',
    Contact: 'First Name',
    Nameservers: 'Registered Nameservers',
    DNSSEC: 'No DNSSEC Records Found',
    'Whois Privacy': 'Whois privacy is currently enabled',
    'Lock/Unlock': 'Do you want to deactivate the domain lock?',
    'Transfer Status': 'This domain is not a transfer.',
  }
  for (const [link, text] of Object.entries(screens)) {
    await tell('fail /domains/10040/')
    await page.locator('.btn', { hasText: link }).last().click()
    await expect(page.getByRole('alert')).toBeVisible()
    if (await page.getByRole('dialog').isVisible()) await page.getByRole('button', { name: 'OK' }).click()
    await tell('normal')
    await page.getByRole('button', { name: 'Try again' }).click()
    await expect(page.getByRole('main')).toContainText(text)
    await page.getByRole('link', { name: 'Back' }).click()
  }
})

test('DNS records of three types are added, one is edited and one deleted @phone', async ({ page }) => {
  await signIn(page, '/dns')
  await page.getByRole('link', { name: 'sample-shop.example', exact: true }).click()
  await page.getByRole('button', { name: 'Add Record' }).click()
  const records = [
    { type: 'A', name: 'shop', content: '203.0.113.14' },
    { type: 'MX', name: '', content: 'mail.sample.example', numbers: { Distance: '20' } },
    { type: 'SRV', name: '_sip._tcp', content: 'sip.sample.example', numbers: { Weight: '5', Port: '5060' } },
  ]
  for (const { type, name, content, numbers = {} } of records) {
    await page.getByLabel('Record Type').selectOption(type)
    await page.getByLabel('Hostname').fill(name)
    await page.getByLabel('Address').fill(content)
    for (const [label, value] of Object.entries<string>(numbers)) await page.getByLabel(label).fill(value)
    await page.getByRole('button', { name: 'Save' }).click()
    await expect(
      page.getByRole('button', { name: new RegExp(`Edit Record: ${type} ${name}`) }).last(),
    ).toBeVisible()
  }
  await page.getByRole('button', { name: 'Close' }).click()

  await page.getByRole('button', { name: /Edit Record: SRV/ }).click()
  await page.getByLabel('Port').fill('5061')
  await page.getByRole('button', { name: 'Save' }).click()
  await page.getByRole('button', { name: 'Delete Record: A shop.sample-shop.example' }).click()
  await page.getByRole('button', { name: 'Yes, delete it.' }).click()
  await page.getByRole('button', { name: 'OK' }).click()
  await page.reload()
  await expect(page.getByText('5061')).toBeVisible()
  await expect(page.getByText('mail.sample.example')).toBeVisible()
  await expect(page.getByText('shop.sample-shop.example')).toBeHidden()
})

test('the record buttons of a long DNS zone are visible in a small window', async ({ page }) => {
  const records = Array.from({ length: 400 }, (_, id) => ({
    id: id + 1,
    type: 'A',
    name: `${id}.sample.example`,
  }))
  await page.route('**/apiv2/dns/501', route => route.fulfill({ json: records }))
  await page.setViewportSize({ width: 1000, height: 700 })
  await signIn(page, '/dns/501')
  await expect(page.getByRole('button', { name: /^Delete Record: A 0\./ })).toBeInViewport({ ratio: 1 })
})
