import { expect, type Page } from '@playwright/test'

/** Signs a sample customer in, by the first part of his login, where an address asks for it. */
export async function signIn(page: Page, path = '/', name = 'kim') {
  await page.goto(path)
  await page.getByLabel('Email Address').fill(`${name}@example.com`)
  await page.getByLabel('Password', { exact: true }).fill('Halvex#2026')
  await page.keyboard.press('Enter')
  await expect(page).toHaveURL(path)
  await expect(page.getByRole('main')).toBeVisible()
}
