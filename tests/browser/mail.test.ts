import { expect, test } from '@playwright/test'
import { signIn } from './signIn'

test('a blocked sender is found in the mail log and unblocked @phone', async ({ page }) => {
  await signIn(page, '/mail')
  await page.getByRole('link', { name: 'mb11003' }).click()
  await page.getByRole('link', { name: 'Log', exact: true }).click()
  await page.getByRole('button', { name: 'Options' }).click()
  await page.getByLabel('From').fill('newsletter@')
  await page.getByLabel('Delivered').selectOption('Failed')
  await page.getByRole('button', { name: 'Search', exact: true }).last().click()
  const messages = page.getByRole('link', { name: /^m\w{4}$/ })
  await expect(page.getByText('newsletter@sample-shop.example').first()).toBeVisible()
  await expect(page.getByText('shop@sample.example')).toHaveCount(0)
  await messages.first().click()

  await page.getByRole('button', { name: 'Unblock newsletter@sample-shop.example' }).click()
  await expect(page.getByRole('dialog')).toContainText('newsletter@sample-shop.example unblocked')
  await page.getByRole('button', { name: 'OK' }).click()
  await page.goto('/mail/11003/delist')
  await expect(page.getByRole('button', { name: 'survey@sample-shop.example' }).first()).toBeVisible()
  await expect(page.getByText('newsletter@sample-shop.example')).toHaveCount(0)
})

test('mail statistics link to the matching messages, and Back to the statistics', async ({ page }) => {
  await signIn(page, '/mail/11003/stats')
  await page.getByRole('button', { name: 'All Time' }).click()
  // The page shows the last hour's figures until the new ones have loaded.
  await expect(page.getByRole('definition').getByText('All Time')).toBeVisible()
  await expect(page.locator('canvas')).toHaveCount(3)
  const sender = page.getByRole('row', { name: /^invoices@sample.example/ })
  const count = Number(await sender.getByRole('cell').last().textContent())
  await sender.getByRole('link').click()
  await expect(page.getByText(`of ${Math.ceil(count / 25)}`)).toBeVisible()
  await page.getByLabel('Page', { exact: true }).selectOption('3')
  await expect(page).toHaveURL(/from=invoices@sample\.example.*page=3/)
  await page.goBack()
  await page.goBack()
  await expect(page.getByText('We Delivered')).toBeVisible()
})
