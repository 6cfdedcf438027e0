import { expect, test } from '@playwright/test'
import { findPlaces, visit } from './everyScreen'
import { signIn } from './signIn'

test.describe.configure({ mode: 'parallel' })

/** Returns the amounts that wrap onto a second line. The first line would read as a smaller amount. */
function findBrokenSums() {
  const texts = document.createTreeWalker(document.querySelector('main')!, NodeFilter.SHOW_TEXT)
  const broken: string[] = []
  while (texts.nextNode()) {
    const { data } = texts.currentNode as Text
    for (const { 0: sum, index } of data.matchAll(/\d+\.\d\d\b/g)) {
      const range = document.createRange()
      range.setStart(texts.currentNode, index)
      range.setEnd(texts.currentNode, index + sum.length)
      if (new Set([...range.getClientRects()].map(({ top }) => top)).size > 1) broken.push(sum)
    }
  }
  return broken
}

// Long words, another script, and right-to-left text. 320 pixels is the smallest phone. At 1000 pixels the side menu
// has just moved beside the page, which leaves little room.
for (const { locale, width } of [
  { locale: 'de', width: 320 },
  { locale: 'ru', width: 1000 },
  { locale: 'ar', width: 320 },
]) {
  test(`every screen in "${locale}" fits a window of ${width} pixels`, async ({ page }) => {
    test.setTimeout(180_000)
    await signIn(page)
    const places = await findPlaces(page)
    await visit(page, '/account/info')
    await page.locator('#locale').selectOption(locale)
    await expect(page.locator('html')).toHaveAttribute('lang', locale)
    await page.setViewportSize({ width, height: 800 })

    const faults: string[] = []
    for (const { address } of places) {
      await visit(page, address)
      const excess = await page.evaluate(() => document.documentElement.scrollWidth - innerWidth)
      if (excess > 0) faults.push(`${address} is ${excess} pixels wider`)
      faults.push(...(await page.evaluate(findBrokenSums)).map(sum => `${address} breaks ${sum}`))
    }
    expect(faults).toEqual([])
  })
}

test('no menu label is cut off in languages with long words', async ({ page }) => {
  await signIn(page)
  await visit(page, '/account/info')
  for (const locale of ['ru', 'af']) {
    await page.locator('#locale').selectOption(locale)
    await expect(page.locator('html')).toHaveAttribute('lang', locale)
    const cut = await page
      .locator('.app-sidebar .nav-link p')
      .evaluateAll(names =>
        names.filter(name => name.scrollWidth > name.clientWidth).map(name => name.textContent),
      )
    expect(cut).toEqual([])
  }
})

test('a date in Arabic text keeps the order of year, month and day', async ({ page }) => {
  await signIn(page)
  await visit(page, '/account/info')
  await page.locator('#locale').selectOption('ar')
  await expect(page.locator('html')).toHaveAttribute('dir', 'rtl')

  for (const address of ['/domains/10040', '/vps/12']) {
    await visit(page, address)
    const order = await page.evaluate(() => {
      const texts = document.createTreeWalker(document.querySelector('main')!, NodeFilter.SHOW_TEXT)
      const isKept: boolean[] = []
      while (texts.nextNode()) {
        const node = texts.currentNode as Text
        const at = node.data.search(/\d{4}-\d\d-\d\d/)
        if (at < 0) continue
        const placeOf = (start: number, end: number) => {
          const range = document.createRange()
          range.setStart(node, at + start)
          range.setEnd(node, at + end)
          return range.getBoundingClientRect()
        }
        const [year, month] = [placeOf(0, 4), placeOf(5, 7)]
        isKept.push(year.top !== month.top || year.left < month.left)
      }
      return isKept
    })
    expect(order).toContain(true)
    expect(order).not.toContain(false)
  }
})
