import { expect, test, type Page } from '@playwright/test'
import { signIn } from './signIn'

/** Pays the selected invoices with a button, and waits for the success page. */
async function pay(page: Page, button: string) {
  await page.getByRole('button', { name: button }).click()
  await expect(page.getByRole('heading', { name: 'Payment Successful!' })).toBeVisible()
}

test('a dedicated server is configured, paid and then rebooted @phone', async ({ page }) => {
  await signIn(page, '/servers/order')
  await page.getByRole('link', { name: /EPYC 7443P/ }).click()
  await page.getByLabel('Select Drives').selectOption({ label: '2 TB NVMe – $25.00' })
  await page.getByRole('button', { name: 'Add Drive' }).click()
  await expect(page.getByRole('status').filter({ hasText: '$224.20' })).toBeVisible()
  await page.getByLabel('Server Hostname').fill('mixed.example')
  await page.getByRole('button', { name: 'Generate' }).click()
  await page.getByRole('checkbox').check()
  await page.getByRole('button', { name: 'Place My Order' }).click()
  await expect(page).toHaveURL(/\/cart\/\d+$/)
  await pay(page, 'PayPal: approve')

  await page.goto('/servers')
  await page.getByRole('link', { name: 'mixed.example' }).click()
  await page.getByLabel('Power').selectOption('Soft Reboot')
  await page.getByRole('button', { name: 'Continue' }).click()
  await page.getByRole('button', { name: 'Yes' }).click()
  await expect(page.getByText('rebooted')).toBeVisible()
})

test('a pre-built server leads to its invoice, and an SSL order through the panel to the cart', async ({
  page,
}) => {
  await signIn(page, '/servers/order')
  await page.getByRole('link', { name: /^Buy Now: Xeon E-2388G/ }).click()
  await page.getByLabel('Server Hostname').fill('ready.example')
  await page.getByLabel('Root Password').fill('Halvex#2026')
  await page.getByRole('checkbox').check()
  await page.getByRole('button', { name: 'Place My Order' }).click()
  await expect(page).toHaveURL(/\/order_needs_payment\/SERVICEservers\d+$/)
  await expect(page.getByText('$69.00').first()).toBeVisible()

  await page.goto('/ssl/order')
  await expect(page.getByRole('textbox', { name: 'Hostname' })).toBeFocused()
  await page.keyboard.type('secure.example')
  await page.keyboard.press('Enter')
  await page.getByRole('button', { name: 'Order for $29.00' }).click()
  await expect(page).toHaveURL(/\/cart\/\d+$/)
  await page.getByRole('radio', { name: /Prepaid Funds/ }).check()
  await pay(page, 'Pay Now $29.00')
  await page.goto('/ssl')
  await page.getByRole('link', { name: 'secure.example' }).click()
  await page.getByRole('button', { name: 'Show the private key' }).click()
  await expect(page.getByLabel('Private key')).toHaveValue(/PRIVATE KEY/)
})

test('a website is ordered at a special offer, and a backup downloads intact @phone', async ({ page }) => {
  await signIn(page, '/websites/order')
  await page.getByLabel('Domain', { exact: true }).fill('my-site.example')
  await page.getByText(/First three months/).click()
  await page.getByRole('button', { name: 'Continue' }).click()
  await page.getByRole('checkbox').check()
  await page.getByRole('button', { name: 'Place Order' }).click()
  await expect(page).toHaveURL(/\/cart\/\d+$/)

  await page.goto('/websites/1008/backups')
  const download = page.waitForEvent('download')
  await page.getByRole('button', { name: 'Download sampleblog 2026-12-20.tar' }).click()
  const file = await download
  expect(file.suggestedFilename()).toBe('sampleblog-2026-12-20.tar')
  const chunks: Buffer[] = []
  for await (const chunk of await file.createReadStream()) chunks.push(chunk as Buffer)
  // The name of the archived file, and a word whose special characters break if the download is handled as text.
  expect(Buffer.concat(chunks).toString('utf8')).toMatch(/^index\.html.*größer/s)
})
