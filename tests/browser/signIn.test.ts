import { expect, test } from '@playwright/test'

test('signs a customer in and out again @phone', async ({ page }) => {
  await page.goto('/')
  await expect(page).toHaveURL('/login')
  await page.getByLabel('Email Address').fill('kim@example.com')
  await page.getByLabel('Password', { exact: true }).fill('Halvex#2026')
  await page.keyboard.press('Enter')
  await expect(page).toHaveURL('/')
  await page.getByRole('button', { name: 'Log Out' }).click()
  await expect(page).toHaveURL('/login')
})
