import { gzipSync } from 'node:zlib'
import { expect, test, type Page } from '@playwright/test'

const password = 'Halvex#2026'

async function signIn(page: Page, login: string, secret = password) {
  await page.getByLabel('Email Address').fill(login)
  await page.getByLabel('Password', { exact: true }).fill(secret)
  await page.getByRole('button', { name: 'Sign In', exact: true }).click()
}

/** Has the provider answer this browser otherwise. */
const tellProvider = (page: Page, behaviour: string) =>
  page.context().addCookies([{ name: 'provider', value: encodeURIComponent(behaviour), url: page.url() }])

test('a customer signs in with the keyboard alone, reloads, and leaves nothing behind @phone', async ({
  page,
}) => {
  const complaints: string[] = []
  page.on('console', message => message.type() === 'error' && complaints.push(message.text()))

  await page.goto('/')
  await expect(page).toHaveURL('/login')
  await page.getByLabel('Email Address').focus()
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
  await signIn(page, 'new@example.com')
  await expect(page.getByText('Welcome, Nele New')).toBeVisible()
  await expect(page.getByText('Kim')).toHaveCount(0)
  // The content security policy would complain here.
  expect(complaints).toEqual([])
})

test('the provider asks for more than a password', async ({ page }) => {
  await page.goto('/login')
  await signIn(page, 'kim@example.com', 'wrong')
  await expect(page.getByRole('alert')).toContainText('The login or the password is wrong.')

  await signIn(page, 'captcha@example.com')
  await expect(page.getByRole('alert')).toContainText('Please solve the captcha')
  await page.getByLabel('I am human').check()
  await signIn(page, 'code@example.com')
  await page.getByLabel('Email Verification Code').fill('123456')
  await signIn(page, 'code@example.com')
  await expect(page.getByText('Welcome, Cody Mail')).toBeVisible()
})

test('an expired session ends at the sign-in screen, and goes on from there', async ({ page, context }) => {
  await page.goto('/login')
  await signIn(page, 'kim@example.com')
  await expect(page).toHaveURL('/')
  const session = await page.evaluate(() => localStorage.getItem('sessionId') ?? '')
  await context.request.get('/apiv2/logout', { headers: { sessionid: session } })

  await page.goto('/floating_ips')
  await expect(page).toHaveURL('/login')
  await expect(page.getByRole('alert')).toContainText('Your session has expired')
})

test('a provider that fails or falls silent is told in words @phone', async ({ page }) => {
  await page.clock.install()
  await page.goto('/login')
  await tellProvider(page, 'fail')
  await signIn(page, 'kim@example.com')
  await expect(page.getByRole('alert')).toContainText('could not answer')

  await tellProvider(page, 'silent')
  await signIn(page, 'kim@example.com')
  await expect(page.getByRole('dialog')).toContainText('Processing Login Information')
  await page.clock.runFor('02:01')
  await expect(page.getByRole('alert')).toContainText('could not be reached')
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(page.getByLabel('Email Address')).toHaveValue('kim@example.com')
})

test('the sign-in page loads little, and nothing of other areas', async ({ page }) => {
  const scripts: { name: string; size: Promise<number> }[] = []
  page.on('response', response => {
    if (!response.url().endsWith('.js') || response.url().includes('/provider/')) return
    scripts.push({ name: response.url(), size: response.body().then(body => gzipSync(body).length) })
  })
  await page.goto('/login')
  await page.getByRole('button', { name: 'Sign In', exact: true }).waitFor()
  const loaded = [...scripts]
  const total = (await Promise.all(loaded.map(({ size }) => size))).reduce((sum, size) => sum + size, 0)
  expect(total).toBeLessThan(110 * 1024)
  expect(loaded.map(({ name }) => name).join()).not.toMatch(/chart|ClientHome|PageShell|List|Order/i)
})
