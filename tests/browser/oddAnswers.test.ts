import { expect, test, type Page } from '@playwright/test'
import { findPlaces, visit } from './everyScreen'
import { signIn } from './signIn'

test.describe.configure({ mode: 'parallel' })

const forms = [
  'refuse',
  'texts',
  'gaps',
  'page',
  'nulls',
  'records',
  'error',
  'otherGaps',
  'null',
  'emptyLists',
]
/** Tests each address with half of the forms, and the next one with the other half. ALL_FORMS tests all of them. */
const rounds = process.env.ALL_FORMS ? forms.length : forms.length / 2

/** Matches what customers must never see: a missing value or the key of an untranslated text. */
const nonsense =
  /.*(undefined|NaN|\bnull\b|Invalid Date|\b[a-z_]+\.(view|list|order|new|cart|labels|buttons|editor)\.\w+).*/

async function faultsOf(page: Page, form: string) {
  const texts = await page.locator('main, dialog').allInnerTexts()
  const shown = texts.join('\n').trim()
  const successes = await page
    .locator('dialog .text-success, main [role=status].text-success')
    .allInnerTexts()
  return [
    ...successes,
    ...(nonsense.exec(shown)?.slice(0, 1) ?? []),
    ...(/^Loading/m.test(shown) ? ['is still loading'] : []),
    ...(shown ? [] : ['is blank']),
    ...(form !== 'emptyLists' && shown.includes("You're all up to date!") ? ['an unread cart is paid'] : []),
  ]
}

for (let round = 0; round < rounds; round++) {
  test(`no screen crashes, hangs or shows nonsense when the provider's answers are malformed (${round + 1})`, async ({
    page,
  }) => {
    test.setTimeout(180_000)
    const faults: string[] = []
    let current = ''
    page.on('pageerror', error => faults.push(`${current}: ${error.message}`))

    await signIn(page)
    const places = await findPlaces(page)

    for (const [position, { address, part = '' }] of places.entries()) {
      const form = forms[(position + round * (process.env.ALL_FORMS ? 1 : 2)) % forms.length] ?? ''
      const value = encodeURIComponent(`${form} ${part}`.trim())
      await page.context().addCookies([{ name: 'provider', value, domain: 'localhost', path: '/' }])
      current = `${form} ${address}`
      await visit(page, address)
      faults.push(...(await faultsOf(page, form)).map(fault => `${current}: ${fault}`))
    }
    expect(places.length).toBeGreaterThan(80)
    expect(faults).toEqual([])
  })
}
