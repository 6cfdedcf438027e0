import { expect, test } from '@playwright/test'
import { port, remotePort } from './ports'
import { signIn } from './signIn'

test.use({ baseURL: `http://localhost:${remotePort}` })

test('the portal works with an API on another origin', async ({ page }) => {
  const hosts = new Set<string>()
  page.on('request', request => request.url().includes('/apiv2/') && hosts.add(new URL(request.url()).host))

  await page.goto('/floating_ips')
  await page.getByLabel('Email Address').fill('kim@example.com')
  await page.getByLabel('Password', { exact: true }).fill('Halvex#2026')
  await page.keyboard.press('Enter')
  await page.getByRole('link', { name: 'floating12031' }).click()
  await expect(page.getByText('Connection Information')).toBeVisible()
  expect([...hosts]).toEqual([`localhost:${port}`])

  await page.goto('/servers/4003/bandwidth_graph')
  const graph = page.getByAltText('Bandwidth Graph').first()
  await expect.poll(() => graph.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBeGreaterThan(0)
})

test('PDFs and graphs still open when CORS keeps scripts from reading them', async ({ page, context }) => {
  await context.route(/\/(pdf|image_proxy)\.php/, async route => {
    const response = await route.fetch()
    const headers = { ...response.headers(), 'access-control-allow-origin': `http://localhost:${port}` }
    await route.fulfill({ response, headers })
  })
  await signIn(page, '/invoices')
  const opened = context.waitForEvent('page')
  await page.getByRole('button', { name: 'PDF', exact: true }).first().click()
  await expect(await opened).toHaveURL(/\/pdf\.php\?choice=view_invoice&/)

  await page.goto('/servers/4003/bandwidth_graph')
  const graph = page.getByAltText('Bandwidth Graph').first()
  await expect.poll(() => graph.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBeGreaterThan(0)
})
