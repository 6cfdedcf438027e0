import { expect, test } from '@playwright/test'
import { signIn } from './signIn'

test('a server is ordered for two years with a coupon @phone', async ({ page }) => {
  await signIn(page, '/vps/order')
  await page.getByText('24 Month(s)').click()
  await page.getByLabel('Slices').fill('2')
  await page.getByLabel('Hostname').fill('shop.example.com')
  await page.getByLabel('Root Password').fill('Halvex#2026')
  await page.getByLabel('Coupon Code').fill('TENOFF')
  await page.getByLabel('Coupon Code').press('Tab')
  await expect(page.getByText('Coupon Discount')).toBeVisible()
  await expect(page.getByRole('status').filter({ hasText: '$367.20' })).toBeVisible()
  await page.getByRole('button', { name: 'Continue' }).click()
  await page.getByLabel(/I have read the terms/).check()
  await page.getByRole('button', { name: 'Place Order' }).click()
  await expect(page).toHaveURL(/\/cart\/\d+$/)
  await expect(page.getByRole('heading', { name: 'Cart', exact: true })).toBeFocused()
})

test('a rapid-deploy server is stopped and renamed, and shows its traffic', async ({ page }) => {
  await signIn(page, '/qs')
  await page.getByRole('link', { name: 'render.sample.example' }).click()
  await page.getByRole('link', { name: 'Stop' }).click()
  await expect(page.getByRole('dialog')).toContainText('stopping')
  await page.getByRole('button', { name: 'OK' }).click()
  // The address still says "stop". After a reload the portal asks before it stops the server again.
  await page.reload()
  await page.getByRole('dialog').getByRole('button', { name: 'Cancel' }).click()
  await expect(page.getByText('stopped')).toBeVisible()

  await page.getByRole('link', { name: 'Change Hostname' }).click()
  await page.getByLabel('New Hostname').fill('render2.sample.example')
  await page.getByRole('button', { name: 'Update Hostname' }).click()
  await page.getByRole('button', { name: 'OK' }).click()
  await page.getByRole('link', { name: 'Back' }).click()
  await page.getByRole('link', { name: 'Traffic Usage' }).click()
  await expect(page.locator('canvas')).toHaveCount(3)
  await page.goto('/qs')
  await expect(page.getByRole('link', { name: 'render2.sample.example' })).toBeVisible()
})

test('thousands of servers sort without delay and print in full', async ({ page }) => {
  await signIn(page, '/vps', 'many')
  const rows = page.locator('.service-list tbody tr')
  await expect(rows.first()).toBeVisible()
  const took = await page.evaluate(async () => {
    const begin = performance.now()
    document.querySelector<HTMLElement>('.service-list th:nth-child(4) button')?.click()
    await new Promise(requestAnimationFrame)
    return performance.now() - begin
  })
  expect(took).toBeLessThan(500)
  expect(await rows.count()).toBeLessThan(200)
  // The browser captures the page right after the event's listeners, so the rows must be there by then.
  const printed = await page.evaluate(() => {
    dispatchEvent(new Event('beforeprint'))
    return document.querySelectorAll('.service-list tbody tr').length
  })
  expect(printed).toBeGreaterThan(2000)
})

test('the End key scrolls to the last row of a long list, even on a phone', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 800 })
  await signIn(page, '/vps', 'many')
  await expect(page.locator('.service-list tbody tr').first()).toBeVisible()
  await page.locator('h1').click()
  await page.keyboard.press('End')
  await expect(page.getByRole('link', { name: 'node1.fleet.example' })).toBeInViewport()
})
