import { expect, test } from '@playwright/test'
import { signIn } from './signIn'

const picture = {
  name: 'error.gif',
  mimeType: 'image/gif',
  buffer: Buffer.from('R0lGODlhAQABAIAAAENh7gAAACH5BAAAAAAALAAAAAABAAEAAAICRAEAOw==', 'base64'),
}

test('a ticket is opened with an attachment and server access, answered, closed and found again @phone', async ({
  page,
}) => {
  const subject = `Shop is slow ${Date.now()}`
  const answer = (name: string) => page.getByRole('dialog').getByRole('button', { name }).click()

  await signIn(page, '/tickets')
  await page.getByRole('link', { name: 'New Ticket' }).click()
  await page.getByLabel('Subject', { exact: true }).fill(subject)
  await page.getByLabel('Description').fill('Since this morning.')
  await page.getByLabel('File Upload').setInputFiles(picture)
  await page.getByLabel('I allow Halvex').check()
  await page.getByLabel('Root Password').fill('r00t!')
  await page.getByRole('button', { name: 'Submit' }).click()
  await expect(page.getByRole('dialog')).toContainText('Ticket Created')
  await answer('OK')
  const shown = page.getByRole('article').getByRole('img', { name: 'error.gif' })
  await expect(shown).toHaveJSProperty('naturalWidth', 1)

  await page.getByLabel('Reply Content').fill('Only the search is.')
  await page.reload()
  await page.getByRole('button', { name: 'Post Reply' }).click()
  await answer('OK')
  await expect(page.getByRole('article')).toContainText(['Since this morning.', 'Only the search is.'])

  await expect(page.getByLabel('Root Password')).toHaveValue('r00t!')
  await page.getByLabel('Allow Halvex').uncheck()
  await page.getByRole('button', { name: 'Update' }).click()
  await answer('OK')
  await page.getByRole('button', { name: 'Close Ticket' }).click()
  await answer('Yes, close it!')
  await answer('OK')
  await expect(page.getByText('This ticket is closed')).toBeVisible()

  await page.getByRole('link', { name: 'Closed' }).click()
  await expect(page.getByRole('table').getByRole('link', { name: subject })).toBeVisible()
  await page.getByPlaceholder('Search by TicketID').fill(subject)
  await page.keyboard.press('Enter')
  await page.getByRole('search').getByRole('link', { name: subject }).click()
  await page.getByLabel('Allow Halvex').check()
  await expect(page.getByLabel('Root Password')).toHaveValue('')
})

test('a ticket shows no error when only its syntax highlighter fails to load', async ({ page }) => {
  await signIn(page, '/tickets')
  await page.route(/highlighter/, route => route.abort())
  const isLost = page.waitForEvent('requestfailed', request => request.url().includes('highlighter'))
  await page.goto('/tickets/HVX-204-88121')
  await isLost
  await page.waitForLoadState('networkidle')
  await expect(page.getByRole('article').locator('code').first()).toBeVisible()
  await expect(page.getByRole('alert')).toHaveCount(0)
})

test('a ticket post cannot run scripts, cover the page or act through image URLs', async ({ page }) => {
  await page.route('**/apiv2/tickets/HVX-204-88121', async route => {
    const response = await route.fetch()
    const answer = (await response.json()) as { posts: { contents: string }[] }
    answer.posts[0]!.contents = `<div style="position: fixed; inset: 0; z-index: 9999; background: red">Sign in again
      <img src="x" onerror="document.title = 'ran'"><svg onload="document.title = 'ran'"></svg></div>
      <img src="/mail/11003/reset_password"><p style="background: url(/mail/11003/reset_password)">Picture</p>`
    await route.fulfill({ response, json: answer })
  })
  const resets: string[] = []
  page.on('request', request => request.url().includes('reset_password') && resets.push(request.url()))
  await signIn(page, '/tickets/HVX-204-88121')
  await expect(page.getByText('Sign in again')).toBeAttached()
  await page.getByRole('button', { name: 'Close Ticket' }).click()
  await page.getByRole('button', { name: 'Cancel' }).click()
  await expect(page).toHaveTitle(/^Ticket/)
  expect(resets).toEqual([])
})
