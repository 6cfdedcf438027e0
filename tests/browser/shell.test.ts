import { expect, test, type Page } from '@playwright/test'

async function signIn(page: Page, name: string) {
  await page.goto('/login')
  await page.getByLabel('Email Address').fill(`${name}@example.com`)
  await page.getByLabel('Password', { exact: true }).fill('Halvex#2026')
  await page.keyboard.press('Enter')
  await page.waitForURL('/')
}

const menuOf = (page: Page) => page.locator('.main-sidebar')

test('the side menu stands beside a wide page and opens over a small one', async ({ page }) => {
  await page.setViewportSize({ width: 993, height: 800 })
  await signIn(page, 'kim')
  await page.getByRole('button', { name: 'Menu' }).click()
  await page.reload()
  // Icons alone, as it was left.
  await expect.poll(async () => (await menuOf(page).boundingBox())?.width).toBeLessThan(100)

  await page.setViewportSize({ width: 992, height: 800 })
  await expect(menuOf(page)).not.toBeInViewport()
  await page.getByRole('button', { name: 'Menu' }).click()
  await menuOf(page).getByRole('menuitem', { name: 'Billing' }).click()
  await menuOf(page).getByRole('menuitem', { name: 'View Invoices' }).click()
  await expect(page).toHaveURL('/invoices')
  await expect(menuOf(page)).not.toBeInViewport()
})

test('an Arabic account is read from right to left, until its customer leaves', async ({ page }) => {
  await signIn(page, 'arabic')
  await expect.poll(async () => (await menuOf(page).boundingBox())?.x).toBeGreaterThan(500)
  await page.getByRole('button', { name: 'Log Out' }).click()
  await expect(page.locator('html')).toHaveAttribute('dir', 'ltr')
})
