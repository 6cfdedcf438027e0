import { readFile } from 'node:fs/promises'
import { expect, test } from '@playwright/test'

test.beforeEach(async ({ page }) => {
  await page.goto('/affiliate')
  await page.getByLabel('Email Address').fill('kim@example.com')
  await page.getByLabel('Password', { exact: true }).fill('Halvex#2026')
  await page.keyboard.press('Enter')
})

test("a banner works on the customer's own website, and its clicks are recorded @phone", async ({
  page,
  context,
}) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await page.getByRole('link', { name: 'View Banners & Links' }).click()
  await page.getByRole('link', { name: 'Halvex Web Hosting and VPS' }).first().click()
  await page.getByLabel('SID').fill('Home Page')
  await page.getByLabel('Landing Page URL').selectOption('VPS Page')
  const told = page.waitForEvent('dialog')
  const press = page.getByRole('button', { name: 'Copy Code' }).click()
  const message = await told
  expect(message.message()).toBe('HTML Code copied.')
  await message.accept()
  await press
  const markup = await page.evaluate(() => navigator.clipboard.readText())

  const ownPage = await context.newPage()
  await ownPage.setContent(markup)
  const banner = ownPage.getByRole('img')
  await expect.poll(() => banner.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBe(728)
  await banner.click()
  await expect(ownPage.getByText('Referred by: 1001. Keyword: Home Page.')).toBeVisible()

  await page.goto('/affiliate/web_traffic')
  await expect(page.getByRole('link', { name: /vps\?id=1001&sid=Home%20Page$/ }).first()).toBeVisible()
})

test('the signups are exported as a valid XLSX file', async ({ page }) => {
  const downloaded = page.waitForEvent('download')
  await page.getByRole('link', { name: 'XLSX' }).click()
  const download = await downloaded
  expect(download.suggestedFilename()).toMatch(/^affiliates-all-.*\.xlsx$/)
  const content = await readFile(await download.path(), 'latin1')
  expect(content).toMatch(/^PK\x03\x04/)
  expect(content).toContain('Mailing-List')
  await expect(page).toHaveURL('/affiliate/signups')
})
