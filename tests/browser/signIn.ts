import { expect, type Page } from '@playwright/test'

/** Opens a path and signs in there as a sample customer: `kim` for kim@example.com. */
export async function signIn(page: Page, path = '/', name = 'kim') {
  await page.goto(path)
  await page.getByLabel('Email Address').fill(`${name}@example.com`)
  await page.getByLabel('Password', { exact: true }).fill('Halvex#2026')
  await page.keyboard.press('Enter')
  await expect(page).toHaveURL(path)
  await expect(page.getByRole('main')).toBeVisible()
}
