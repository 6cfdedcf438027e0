import { expect, test, type Locator, type Page } from '@playwright/test'
import { signIn } from './signIn'

const menuOf = (page: Page) => page.locator('.main-sidebar')

test('the side menu sits beside a wide page and opens over a narrow one', async ({ page }) => {
  await page.setViewportSize({ width: 993, height: 800 })
  await signIn(page)
  await page.getByRole('button', { name: 'Menu' }).click()
  await page.reload()
  // The menu stays collapsed to its icons after the reload.
  await expect.poll(async () => (await menuOf(page).boundingBox())?.width).toBeLessThan(100)

  await page.setViewportSize({ width: 992, height: 800 })
  await expect(menuOf(page)).not.toBeInViewport()
  await page.getByRole('button', { name: 'Menu' }).click()
  await menuOf(page).getByRole('menuitem', { name: 'Billing' }).press('Space')
  await menuOf(page).getByRole('menuitem', { name: 'View Invoices' }).click()
  await expect(page).toHaveURL('/invoices')
  await expect(menuOf(page)).not.toBeInViewport()
})

test('an Arabic account turns the page right to left until the customer signs out', async ({ page }) => {
  await signIn(page, '/', 'arabic')
  await expect.poll(async () => (await menuOf(page).boundingBox())?.x).toBeGreaterThan(500)
  await page.getByRole('button', { name: 'تسجيل الخروج' }).click()
  await expect(page.locator('html')).toHaveAttribute('dir', 'ltr')
})

test('no page scrolls sideways, and the order summary stays in view', async ({ page }) => {
  await signIn(page)
  for (const path of ['/vps', '/users', '/vps/12/backups', '/qs/order']) {
    await page.goto(path)
    await page.getByRole('main').getByRole('table').waitFor()
    for (const width of [360, 768, 1024]) {
      await page.setViewportSize({ width, height: 800 })
      const hidden = await page.evaluate(() =>
        [document.documentElement, ...document.querySelectorAll('.table-responsive')].map(
          ({ scrollWidth, clientWidth }) => scrollWidth - clientWidth,
        ),
      )
      expect(Math.max(...hidden), `${path} at ${width} pixels`).toBe(0)
    }
  }

  await page.setViewportSize({ width: 1440, height: 800 })
  await page.goto('/vps/order')
  await page.getByText('Location Availability').scrollIntoViewIfNeeded()
  await expect(page.getByRole('heading', { name: 'Order Summary' })).toBeInViewport()
})

test('an IP address fits on one line on the smallest phone', async ({ page }) => {
  await page.setViewportSize({ width: 320, height: 600 })
  await signIn(page, '/vps/12')
  const address = page.getByText('203.0.113.200', { exact: true })
  expect(await address.evaluate(text => text.getClientRects().length)).toBe(1)
})

test('input borders and focus rings have a contrast of at least 3:1 in light and in dark mode', async ({
  page,
}) => {
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await signIn(page)
  await page.goto('/account/settings')
  await page.getByRole('button', { name: 'Fold' }).first().press('Tab')
  for (const theme of ['light', 'dark']) {
    const faint = await page.evaluate(name => {
      document.documentElement.dataset.bsTheme = name
      const lightness = (colour: string) => {
        const parts = (colour.match(/[\d.]+/g) ?? []).slice(0, 3).map(part => Number(part) / 255)
        const [red = 0, green = 0, blue = 0] = parts.map(part => part ** 2.2)
        return 0.2126 * red + 0.7152 * green + 0.0722 * blue + 0.05
      }
      const page = lightness(getComputedStyle(document.body).backgroundColor)
      const isFaint = (colour: string) => Math.max(lightness(colour) / page, page / lightness(colour)) < 3
      const controls = [
        ...document.querySelectorAll<HTMLElement>(
          'main :is(a, button:enabled, .form-control, .form-select, .form-check-input)',
        ),
      ]
      return controls
        .filter(control => {
          control.focus()
          const { outlineStyle, outlineColor } = getComputedStyle(control)
          control.blur()
          const isField = control.matches('.form-control, .form-select, .form-check-input')
          const hasRing = outlineStyle === 'solid' && !isFaint(outlineColor)
          return !hasRing || (isField && isFaint(getComputedStyle(control).borderColor))
        })
        .map(({ outerHTML }) => outerHTML)
    }, theme)
    expect(faint, theme).toEqual([])
  }
})

test("a click keeps a heading's tooltip open, since touch screens cannot hover", async ({ page }) => {
  await signIn(page, '/account/settings')
  const tip = page.getByRole('tooltip')
  await page.getByRole('heading', { name: 'Session IP Security Limits' }).click()
  await expect(tip).toBeVisible()
  await page.getByText('Your remote IP').click()
  await expect(tip).toHaveCount(0)
})

test('no page contains the session ID, and printing starts on the first sheet', async ({ page }) => {
  await signIn(page)
  await page.goto('/servers/4003/bandwidth_graph')
  await expect(page.getByAltText('Bandwidth Graph').first()).toBeVisible()
  expect(await page.content()).not.toContain('session-')

  await page.goto('/invoices')
  const download = page.waitForEvent('download')
  await page.getByRole('button', { name: 'PDF', exact: true }).first().click()
  expect((await download).suggestedFilename()).toMatch(/^invoice-\d+\.pdf$/)
  expect(await page.content()).not.toContain('session-')

  await page.emulateMedia({ media: 'print' })
  // As a grid, the layout would leave the first printed sheet blank.
  const layout = page.locator('.app-wrapper')
  expect(await layout.evaluate(element => getComputedStyle(element).display)).toBe('block')
})

test('a confirmation is not answered by a double click, or by Enter pressed twice or held down', async ({
  page,
}) => {
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await signIn(page)
  const deletions: string[] = []
  page.on('request', request => request.method() === 'DELETE' && deletions.push(request.url()))
  await page.goto('/dns/501')
  const opener = page.getByRole('button', { name: 'Delete Record: TXT' })
  const question = page.getByRole('dialog')
  const yes = question.getByRole('button', { name: 'Yes, delete it.' })

  await opener.click()
  await yes.click({ trial: true })
  await expect(question.getByRole('button', { name: 'Cancel' })).toBeFocused()
  const place = await yes.boundingBox()
  await page.keyboard.press('Escape')

  const presses = {
    'Enter twice': async () => {
      await opener.press('Enter')
      await page.keyboard.press('Enter')
    },
    'Enter held': async () => {
      await opener.focus()
      await page.keyboard.down('Enter')
      await yes.click({ trial: true })
      await page.keyboard.down('Enter')
      await page.keyboard.up('Enter')
    },
    'a double press': async () => {
      await opener.click()
      await page.mouse.click((place?.x ?? 0) + 5, (place?.y ?? 0) + 5)
    },
  }
  for (const [name, press] of Object.entries(presses)) {
    await press()
    await expect(question, name).toBeVisible()
    await page.keyboard.press('Escape')
    await expect(question, name).toHaveCount(0)
  }
  expect(deletions).toEqual([])

  await opener.click()
  await yes.click()
  await expect(question).toContainText('OK')
  expect(deletions).toHaveLength(1)
})

test('a page shows an error when a part of it fails to load, but not when a prefetch fails', async ({
  page,
}) => {
  // Abort it twice, because the browser retries by itself. Without this script the page is blank.
  await page.route(/framework/, route => route.abort(), { times: 2 })
  await signIn(page)
  await page.route(/ChangeHostname|VpsList/, route => route.abort())
  await page.reload()
  const link = menuOf(page).getByRole('menuitem', { name: 'VPS' })
  const isFetched = page.waitForEvent('requestfailed', request => request.url().includes('VpsList'))
  await link.hover()
  await isFetched
  await expect(page.getByRole('alert')).toHaveCount(0)
  for (const path of ['/vps/12/change_hostname', '/vps']) {
    await page.goto(path)
    await expect(page.getByRole('alert')).toContainText('could not be loaded')
  }
  const isOnTop = (control: Locator) =>
    control.evaluate(element => {
      const { x, y, width, height } = element.getBoundingClientRect()
      return document.elementFromPoint(x + width / 2, y + height / 2) === element
    })
  expect(await isOnTop(page.getByRole('link', { name: 'Skip to content' }))).toBe(false)
  await page.setViewportSize({ width: 1200, height: 300 })
  await page.evaluate(() => scrollTo(0, 200))
  expect(await isOnTop(page.getByRole('alert').getByRole('button'))).toBe(true)
  await menuOf(page).getByRole('menuitem', { name: 'Domains' }).click()
  await expect(page.getByRole('heading', { name: 'Domain' }).first()).toBeVisible()
  await expect(page.getByRole('alert')).toHaveCount(0)
})

test('a blank page reloads once each time, and shows an error if that does not help', async ({ page }) => {
  const signInForm = page.getByRole('heading', { name: 'Sign In' })
  for (const open of [() => page.goto('/login'), () => page.reload()]) {
    // Abort it twice, because the browser retries by itself.
    await page.route(/framework/, route => route.abort(), { times: 2 })
    await open()
    await expect(signInForm).toBeVisible()
  }
  await page.route(/framework/, route => route.abort())
  await page.reload()
  await expect(page.getByText('My Halvex could not be loaded')).toBeVisible()
})

test('a cached page of an earlier release reloads and starts with the new one', async ({ page }) => {
  let loads = 0
  page.on('request', request => request.isNavigationRequest() && loads++)
  await page.route(/framework/, route => (loads > 1 ? route.continue() : route.fulfill({ status: 404 })))
  await page.goto('/login')
  await expect(page.getByRole('heading', { name: 'Sign In' })).toBeVisible()
})

test('after a new release, an order is still confirmed, and pages reload once but never in a loop', async ({
  page,
}) => {
  /** The URL of the page that belongs to the old release, whose files are gone. */
  let old = ''
  await page.route('**/assets/**', route => (page.url() === old ? route.abort() : route.continue()))
  await signIn(page, '/mail/order')
  await page.getByRole('button', { name: 'Continue' }).click()
  await page.getByRole('checkbox').check()
  old = page.url()
  await page.getByRole('button', { name: 'Place Order' }).click()
  await expect(page.getByRole('dialog')).toContainText('Your order has been placed')
  const isFetchedAhead = page.waitForResponse(/VpsList/)
  await page.getByRole('button', { name: 'OK' }).click()
  await expect(page).toHaveURL(/cart\/\d+$/)

  await isFetchedAhead
  old = page.url()
  await menuOf(page).getByRole('menuitem', { name: 'VPS' }).click()
  await expect(page.getByRole('heading', { name: 'VPS List' })).toBeVisible()

  await page.route(/DnsManager/, route => route.abort())
  await menuOf(page).getByRole('menuitem', { name: 'DNS Manager' }).click()
  await expect(page).toHaveURL('/dns')
  await expect(page.getByRole('alert')).toContainText('could not be loaded')
})

test('after a new release, a page reloads only when pending results have been read', async ({ page }) => {
  await signIn(page, '/account/pass')
  for (const label of ['New Password', 'Confirm Password']) await page.getByLabel(label).fill('Halvex#2027')
  let refuse = () => {}
  const answer = new Promise<void>(resolve => (refuse = resolve))
  await page.route('**/account/password', async route => {
    await answer
    await route.fulfill({ json: { success: false, text: 'This is not possible now.' } })
  })
  await page.route('**/assets/**', route => (page.url().endsWith('/pass') ? route.abort() : route.continue()))
  await page.getByRole('button', { name: 'Update Password' }).click()
  const isThere = page.waitForResponse(response => new URL(response.url()).pathname === '/')
  await menuOf(page).getByRole('menuitem', { name: 'VPS' }).click()
  await isThere
  refuse()
  await expect(page.getByRole('dialog')).toContainText('This is not possible now.')
  await expect(page).toHaveURL('/account/pass')
  await page.getByRole('button', { name: 'OK' }).click()
  await expect(page.getByRole('heading', { name: 'VPS List' })).toBeVisible()
})

test('after a new release, a registration is still confirmed', async ({ page }) => {
  await page.goto('/register')
  for (const label of ['First Name', 'Last Name', 'Username', 'Password'])
    await page.getByLabel(label, { exact: true }).fill('Halvex#2027')
  await page.route('**/assets/**', route =>
    page.url().endsWith('/register') ? route.abort() : route.continue(),
  )
  await page.getByRole('button', { name: 'Register' }).click()
  await expect(page.getByLabel('Email Address')).toBeVisible()
  await expect(page.getByRole('alert')).toContainText('Registration successful')
  await page.reload()
  await expect(page.getByLabel('Email Address')).toBeVisible()
  await expect(page.getByRole('alert')).toHaveCount(0)
})

test('after a new release, an old sign-in page still resets passwords and signs in', async ({ page }) => {
  let loads = 0
  page.on('request', request => request.isNavigationRequest() && loads++)
  await page.route(/ForgotPassword/, route => (loads < 3 ? route.abort() : route.continue()))
  await page.route(/ClientHome/, route => (loads < 4 ? route.abort() : route.continue()))
  await page.clock.install()
  await page.goto('/register')
  await page.goto('/login')
  await page.clock.fastForward('10:00')
  const hasReloaded = page.waitForEvent('load')
  await page.getByRole('button', { name: 'I forgot my password' }).click()
  await hasReloaded
  await page.getByRole('button', { name: 'I forgot my password' }).click()
  await page.getByRole('button', { name: 'Login to My Account' }).click()

  await page.getByLabel('Email Address').fill('kim@example.com')
  await page.getByLabel('Password', { exact: true }).fill('Halvex#2026')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('heading', { name: 'Dashboard' })).toBeVisible()
  await page.goBack()
  await expect(page).toHaveURL('/register')
})

test('closing a dialog returns the focus to where it was, and Escape never closes a wait dialog', async ({
  page,
}) => {
  await signIn(page)
  await page.goto('/vps/12')
  const opener = page.getByRole('button', { name: 'Update Comment' })
  await opener.press('Enter')
  await expect(page.getByRole('dialog').getByRole('textbox')).toBeFocused()
  await page.keyboard.press('Escape')
  await expect(opener).toBeFocused()

  await page.goto('/dns/501')
  await page.getByRole('button', { name: 'Add Record' }).press('Enter')
  await expect(page.getByLabel('Record Type')).toBeFocused()
  await page.getByRole('button', { name: 'Close' }).press('Enter')
  await expect(page.getByRole('button', { name: 'Add Record' })).toBeFocused()
  // After a declined deletion, the focus returns to the row's button.
  const remove = page.getByRole('button', { name: 'Delete Record: TXT' })
  await remove.press('Enter')
  await page.keyboard.press('Escape')
  await expect(remove).toBeFocused()
  await remove.press('Enter')
  for (const name of ['Yes, delete it.', 'OK']) {
    const button = page.getByRole('button', { name })
    // A new dialog ignores Enter until it accepts clicks. The trial click waits for that.
    await button.click({ trial: true })
    await button.press('Enter')
  }
  await expect(remove).toHaveCount(0)
  await expect(page.getByRole('button', { name: 'Edit Record: SRV' })).toBeFocused()

  await page.goto('/vps/12')
  const behaviour = { name: 'provider', value: encodeURIComponent('silent /stop') }
  await page.context().addCookies([{ ...behaviour, domain: 'localhost', path: '/' }])
  await page.getByRole('link', { name: 'Stop' }).click()
  const wait = page.getByRole('dialog')
  const heard = await wait.evaluateHandle(dialog => {
    // Some browsers don't support this attribute.
    dialog.removeAttribute('closedby')
    const presses: Event[] = []
    dialog.addEventListener('cancel', event => presses.push(event))
    return presses
  })
  for (const count of [1, 2, 3, 4]) {
    await page.keyboard.press('Escape')
    await expect.poll(() => heard.evaluate(({ length }) => length)).toBe(count)
    await expect(wait).toBeVisible()
  }
})

test('a clicked button gets the focus in Safari, too', async ({ page }) => {
  // Behave like Safari, which doesn't focus a link or button on click unless it has a `tabindex`.
  await page.addInitScript(() => {
    addEventListener('mousedown', event => {
      const pressed = (event.target as Element).closest('a, button')
      if (pressed && !pressed.hasAttribute('tabindex')) event.preventDefault()
    })
  })
  await signIn(page, '/vps')
  await page.getByRole('button', { name: 'Export' }).click()
  await expect(page.getByRole('link', { name: 'CSV' })).toBeVisible()
  await page.getByRole('heading', { name: 'VPS List' }).click()
  await expect(page.getByRole('link', { name: 'CSV' })).toHaveCount(0)

  await page.getByRole('link', { name: 'web1.sample.example' }).click()
  const opener = page.getByRole('button', { name: 'Update Comment' })
  await opener.click()
  await page.keyboard.press('Escape')
  await expect(opener).toBeFocused()
})
