import { expect, test } from '@playwright/test'

test('a customer signs in through the pop-up of an identity provider', async ({ page }) => {
  await page.goto('/login')
  const popUp = page.waitForEvent('popup')
  await page.getByRole('button', { name: 'Sign in using Google' }).click()
  await (await popUp).getByRole('button', { name: 'Sign in' }).click()
  await expect(page.getByText('Welcome, Kim Sample')).toBeVisible()
})

test('a customer signs up, enables two-factor sign-in and is asked for a code', async ({ page }) => {
  // Each run needs a new e-mail address, because the fake provider keeps the accounts of earlier runs.
  const login = `second.factor.${Date.now()}@example.com`
  const fill = async () => {
    await page.getByLabel('Email Address').fill(login)
    await page.getByLabel('Password', { exact: true }).fill('Halvex#2026')
  }
  await page.goto('/signup')
  await fill()
  await page.getByLabel('I am human').check()
  await page.getByLabel(/I agree/).check()
  await page.getByRole('button', { name: 'Create Account' }).click()
  await page.getByLabel('Email Verification Code').fill('123456')
  await page.getByLabel('I am human').check()
  await page.getByRole('button', { name: 'Create Account' }).click()
  await expect(page.getByText('Your account is ready')).toBeVisible()

  await page.goto('/account/settings')
  await page.getByPlaceholder('Enter the code from the authenticator app').fill('123456')
  const saved = page.waitForResponse(/account\/2fa/)
  await page.getByRole('button', { name: 'Update Two-Factor Authentication' }).click()
  expect((await saved).ok()).toBe(true)
  await page.getByRole('button', { name: 'Log Out' }).first().click()

  await fill()
  await page.getByRole('button', { name: 'Sign In', exact: true }).click()
  await page.getByLabel('2-Factor Authentication Code').fill('123456')
  await page.getByRole('button', { name: 'Sign In', exact: true }).click()
  await expect(page).toHaveURL('/')
  expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain('Halvex#2026')
})

test('a support link signs in as the customer, and keeps the session out of history and referrers', async ({
  page,
  context,
}) => {
  const answer = await context.request.post('/apiv2/login', {
    data: { login: 'deutsch@example.com', passwd: 'Halvex#2026' },
  })
  const { sessionId } = (await answer.json()) as { sessionId: string }
  await page.goto('/login')
  // The provider's servers log the referrer, which must not contain the session.
  const referrers = new Set<string | undefined>()
  page.on('request', request => /apiv2/.test(request.url()) && referrers.add(request.headers().referer))
  await page.goto(`/sudo/${sessionId}`)
  await page.getByRole('button', { name: 'Continue' }).click()
  await expect(page.getByText('Willkommen, Dörte Deutsch')).toBeVisible()
  expect([...referrers]).toEqual([new URL('/', page.url()).href])
  await page.goBack()
  await expect(page).toHaveURL('/login')
})
