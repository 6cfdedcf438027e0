import { expect, test } from '@playwright/test'
import { port, remotePort } from './ports'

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
