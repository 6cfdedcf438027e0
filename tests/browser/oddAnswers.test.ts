import { expect, test } from '@playwright/test'
import { findPlaces, signIn, visit } from './everyScreen'

test.describe.configure({ mode: 'parallel' })

for (const behaviour of ['refuse', 'page', 'null', 'record', 'texts']) {
  test(`no screen breaks, waits for ever or tells a success when the provider answers "${behaviour}"`, async ({
    page,
  }) => {
    test.setTimeout(180_000)
    const faults: string[] = []
    let current = ''
    page.on('pageerror', error => faults.push(`${current}: ${error.message}`))

    await signIn(page)
    const places = await findPlaces(page)

    for (const { address, part = '' } of places) {
      const value = encodeURIComponent(`${behaviour} ${part}`.trim())
      await page.context().addCookies([{ name: 'provider', value, domain: 'localhost', path: '/' }])
      current = address
      await visit(page, address)
      const successes = page.locator('dialog .text-success, main [role=status].text-success')
      if (await successes.count()) faults.push(`${address}: ${await successes.first().innerText()}`)
      const isEmptyCart = await page.getByText("You're all up to date!").count()
      if (isEmptyCart) faults.push(`${address}: an unreadable cart is called paid`)
    }
    expect(places.length).toBeGreaterThan(80)
    expect(faults).toEqual([])
  })
}
