import { gzipSync } from 'node:zlib'
import { expect, test, type Page } from '@playwright/test'

const password = 'Halvex#2026'

async function submit(page: Page, login: string, secret = password) {
  await page.getByLabel('Email Address').fill(login)
  await page.getByLabel('Password', { exact: true }).fill(secret)
  await page.getByRole('button', { name: 'Sign In', exact: true }).click()
}

/** Sets how the fake provider answers this browser, such as `fail` or `slow /login`. */
const tellProvider = (page: Page, behaviour: string) =>
  page.context().addCookies([{ name: 'provider', value: encodeURIComponent(behaviour), url: page.url() }])

test('a customer signs in by keyboard, stays signed in after a reload, and leaves no data behind @phone', async ({
  page,
}) => {
  const complaints: string[] = []
  page.on('console', message => message.type() === 'error' && complaints.push(message.text()))

  await page.goto('/')
  await expect(page).toHaveURL('/login')
  await page.keyboard.press('Tab')
  await page.keyboard.type('kim@example.com')
  await page.keyboard.press('Tab')
  await page.keyboard.type(password)
  await page.keyboard.press('Enter')
  await expect(page.getByText('Welcome, Kim Sample')).toBeVisible()
  await page.reload()
  await expect(page.getByText('Welcome, Kim Sample')).toBeVisible()
  expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain(password)

  await page.getByRole('button', { name: 'Log Out' }).click()
  await expect(page).toHaveURL('/login')
  await submit(page, 'new@example.com')
  await expect(page.getByText('Welcome, Nele New')).toBeVisible()
  await expect(page.getByText('Kim')).toHaveCount(0)
  // Violations of the content security policy would be logged as errors, too.
  expect(complaints).toEqual([])
})

test('a refused sign-in focuses the input that the provider asks for', async ({ page }) => {
  await page.goto('/login')
  await page.getByLabel('Email Address').fill('kim@example.com')
  await page.keyboard.press('Tab')
  await page.keyboard.type('wrong')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('alert')).toContainText('The login or the password is wrong.')

  for (const [login, request] of [
    ['tfa', 'code from your authenticator'],
    ['code', 'sent to your e-mail address'],
    ['captcha', 'digits of the image'],
  ]) {
    await submit(page, `${login}@example.com`)
    await expect(page.getByRole('alert')).toContainText(request ?? '')
    await expect(page.getByRole('dialog')).toHaveCount(0)
    await page.keyboard.type('123456')
    await page.keyboard.press('Enter')
    await page.getByRole('button', { name: 'Log Out' }).click()
    await expect(page).toHaveURL('/login')
  }
})

test('a customer can sign in on a page whose release has been replaced', async ({ page }) => {
  await page.route(/ClientHome/, route => (page.url().endsWith('/login') ? route.abort() : route.continue()))
  await page.goto('/login')
  await submit(page, 'kim@example.com')
  await expect(page.getByText('Welcome, Kim Sample')).toBeVisible()
})

test('a forgotten password is reset by e-mail @phone', async ({ page }) => {
  await page.goto('/login')
  await page.getByLabel('Email Address').fill('kim@example.com')
  await page.getByRole('button', { name: 'I forgot my password' }).click()
  await page.getByLabel("I'm not a robot").check()
  await page.getByRole('button', { name: 'Submit' }).click()
  await expect(page.getByText('We have sent instructions to kim@example.com')).toBeVisible()
})

test('an expired session leads to sign-in, and from there back to the page', async ({ page, context }) => {
  await page.goto('/login')
  await submit(page, 'kim@example.com')
  await expect(page).toHaveURL('/')
  const session = await page.evaluate(() => localStorage.getItem('sessionId') ?? '')
  // Leave the dashboard first, because its own requests could be the ones that find the session expired.
  await page.goto('about:blank')
  await context.request.get('/apiv2/logout', { headers: { sessionid: session } })

  await page.goto('/floating_ips')
  await expect(page).toHaveURL('/login')
  await expect(page.getByRole('alert')).toContainText('Your session has expired')
  await submit(page, 'kim@example.com')
  await expect(page).toHaveURL('/floating_ips')
})

test('a page from the back/forward cache reloads, and signing out affects every tab', async ({
  launchOptions,
  playwright,
  baseURL,
}) => {
  // Playwright disables the back/forward cache by default.
  const browser = await playwright.chromium.launch({
    ...launchOptions,
    ignoreDefaultArgs: ['--disable-back-forward-cache'],
  })
  const context = await browser.newContext({ baseURL })
  const page = await context.newPage()
  await page.goto('/login')
  await submit(page, 'kim@example.com')
  await expect(page.getByText('Welcome, Kim Sample')).toBeVisible()
  await page.goto('/account/settings')
  const asked = page.waitForRequest(/apiv2\/billing\/cart/)
  await page.goBack({ waitUntil: 'commit' })
  await asked

  const otherTab = await context.newPage()
  await otherTab.goto('/users')
  await otherTab.getByRole('button', { name: 'Log Out' }).click()
  await expect(page).toHaveURL('/login')
  await expect(page.getByText('Kim')).toHaveCount(0)
  await browser.close()
})

test('sign-in reports a provider that fails or does not answer, and waits for a slow one @phone', async ({
  page,
}) => {
  await page.clock.install()
  await page.goto('/login')
  await tellProvider(page, 'fail')
  await submit(page, 'kim@example.com')
  await expect(page.getByRole('alert')).toContainText('could not answer')

  await tellProvider(page, 'silent')
  await submit(page, 'kim@example.com')
  await expect(page.getByRole('dialog')).toContainText('Processing Login Information')
  await page.clock.runFor('02:01')
  await expect(page.getByRole('alert')).toContainText('could not be reached')
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(page.getByLabel('Email Address')).toHaveValue('kim@example.com')

  await tellProvider(page, 'slow /login')
  await submit(page, 'kim@example.com')
  await expect(page.getByRole('dialog')).toContainText('Processing Login Information')
  await expect(page.getByText('Welcome, Kim Sample')).toBeVisible()
})

test('the sign-in form is usable after a small download, which includes no code of other areas', async ({
  page,
}) => {
  await page.addInitScript(() => {
    new MutationObserver((_, observer) => {
      if (!document.querySelector('form [type=submit]')) return
      performance.mark('usable')
      observer.disconnect()
    }).observe(document, { childList: true, subtree: true })
  })
  await page.goto('/login')
  await page.getByRole('button', { name: 'Sign In', exact: true }).waitFor()
  const files = await page.evaluate(() => {
    const usable = performance.getEntriesByName('usable')[0]?.startTime ?? 0
    const loaded = performance.getEntriesByType('resource').filter(({ startTime }) => startTime < usable)
    return loaded.map(({ name }) => name).filter(name => name.includes('/assets/'))
  })
  const scripts = files.filter(name => name.endsWith('.js'))
  const styles = files.filter(name => name.endsWith('.css'))
  expect(scripts.join()).not.toMatch(/chart|ClientHome|PageShell|List|Order/i)
  expect(scripts.length).toBeLessThanOrEqual(12)

  const sizeOf = async (names: string[]) => {
    const sizes = names.map(async name => gzipSync(await (await page.request.get(name)).body()).length)
    return (await Promise.all(sizes)).reduce((sum, size) => sum + size, 0)
  }
  const [code, looks] = [await sizeOf(scripts), await sizeOf(styles)]
  expect(code).toBeGreaterThan(50_000)
  expect(code).toBeLessThan(110_000)
  expect(looks).toBeGreaterThan(10_000)
  expect(looks).toBeLessThan(46_000)
})
