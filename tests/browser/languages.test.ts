import { expect, test } from '@playwright/test'
import { findPlaces, signIn, visit } from './everyScreen'

test.describe.configure({ mode: 'parallel' })

// Long words, another script, and the other direction.
for (const { locale, width } of [
  { locale: 'de', width: 390 },
  { locale: 'ru', width: 1280 },
  { locale: 'ar', width: 390 },
]) {
  test(`no screen in "${locale}" is wider than a window of ${width} pixels`, async ({ page }) => {
    test.setTimeout(180_000)
    await signIn(page)
    const places = await findPlaces(page)
    await visit(page, '/account/info')
    await page.locator('#locale').selectOption(locale)
    await expect(page.locator('html')).toHaveAttribute('lang', locale)
    await page.setViewportSize({ width, height: 800 })

    const wide: string[] = []
    for (const { address } of places) {
      await visit(page, address)
      const excess = await page.evaluate(() => document.documentElement.scrollWidth - innerWidth)
      if (excess > 0) wide.push(`${address}: ${excess}`)
    }
    expect(wide).toEqual([])
  })
}
