import userEvent from '@testing-library/user-event'
import { screen, waitFor, within } from '@testing-library/vue'
import { describe, expect, it, vi } from 'vitest'
import { useAuthStore } from '@/core/stores/authStore'
import { useSiteStore } from '@/core/stores/siteStore'
import { openScreen, signInAs } from '#tests/openScreen'
import { changeAnswer, provider, requests, sent, tellProvider } from '#tests/provider'
import { isActiveSection } from './menuItems'
import { outdateSearchIndex } from './searchIndex'

const body = document.body.classList

const onSmallWindow = () =>
  vi
    .spyOn(window, 'matchMedia')
    .mockImplementation(
      media => Object.assign(new EventTarget(), { matches: true, media }) as unknown as MediaQueryList,
    )

describe('the side menu', () => {
  it('remembers whether it is collapsed', async () => {
    document.cookie = 'toggleState=closed; path=/'
    await openScreen('/')
    const button = await screen.findByRole('button', { name: 'Menu' })
    expect(body.contains('sidebar-collapse')).toBe(true)
    await userEvent.click(button)
    expect(document.cookie).toContain('toggleState=opened')
    expect(body.contains('sidebar-collapse')).toBe(false)
    await userEvent.click(button)
    expect(document.cookie).toContain('toggleState=closed')
    expect(body.contains('sidebar-collapse')).toBe(true)
  })

  it('covers a small window instead of collapsing, and closes on a click outside', async () => {
    document.cookie = 'toggleState=closed; path=/'
    onSmallWindow()
    await openScreen('/')
    await userEvent.click(await screen.findByRole('button', { name: 'Menu' }))
    expect([...body]).toEqual(expect.arrayContaining(['sidebar-open']))
    expect(body.contains('sidebar-collapse')).toBe(false)
    await userEvent.click(screen.getByRole('main'))
    expect(body.contains('sidebar-open')).toBe(false)
    expect(document.cookie).toContain('toggleState=closed')
  })

  it('gets the focus in a small window, and returns it to its button on Escape', async () => {
    onSmallWindow()
    await openScreen('/')
    const button = await screen.findByRole('button', { name: 'Menu' })
    await userEvent.click(button)
    expect(document.activeElement?.closest('.main-sidebar')).not.toBeNull()
    await userEvent.keyboard('{Escape}')
    expect(body.contains('sidebar-open')).toBe(false)
    expect(document.activeElement).toBe(button)
  })

  it.each([
    ['/cart', true],
    ['/cart/7,9', true],
    ['/cartx', false],
    ['/account/pass', false],
  ])('treats %s as a billing page: %s', (path, expected) => {
    expect(isActiveSection(['cart', 'invoices'], path)).toBe(expected)
  })
})

it('links all breadcrumbs except the current page and those without a path', async () => {
  await openScreen('/')
  useSiteStore().setBreadcrums([
    ['/home', 'Start'],
    ['', 'Group'],
    ['/vps', 'Here'],
  ])
  const trail = await screen.findByRole('navigation', { name: 'Breadcrumb' })
  await within(trail).findByText('Here')
  expect(
    within(trail)
      .getAllByRole('link')
      .map(link => link.textContent),
  ).toEqual(['Start'])
})

it('marks the current page in the menu and focuses the heading of a new page', async () => {
  const router = await openScreen('/home')
  const menu = within(await screen.findByRole('navigation', { name: 'Menu' }))
  const marked = () =>
    menu
      .getAllByRole('menuitem')
      .filter(({ classList }) => classList.contains('active'))
      .map(({ textContent }) => textContent.trim())
  expect(marked()).toEqual(['Dashboard'])
  await userEvent.click(menu.getByRole('menuitem', { name: 'View Invoices' }))
  await waitFor(() => expect(router.currentRoute.value.path).toBe('/invoices'))
  expect(marked()).toEqual(['Billing', 'View Invoices'])
  const heading = screen.getByRole('heading', { level: 1 })
  await waitFor(() => expect(document.activeElement).toBe(heading))
  screen.getByRole('button', { name: 'Log Out' }).focus()
  await userEvent.click(screen.getByRole('link', { name: 'Skip to content' }))
  expect(document.activeElement).toBe(heading)
})

describe('the global search', () => {
  const searchBox = async () => {
    await waitFor(() => expect(sent('GET /search')).toHaveLength(1))
    return within(await screen.findByRole('search'))
  }

  it('filters while the customer types, and opens a hit with the keyboard', async () => {
    const router = await openScreen('/')
    const box = await searchBox()
    const field = box.getByRole('combobox')
    await userEvent.type(field, 'WEB2{ArrowUp}{ArrowDown}')
    const hit = box.getByRole('option', { selected: true })
    expect(field.getAttribute('aria-activedescendant')).toBe(hit.id)
    await userEvent.keyboard('{Enter}')
    await waitFor(() => expect(router.currentRoute.value.path).toBe('/vps/14'))
    // The focus stays in the search box, so the next hit is one key away.
    expect(document.activeElement).toBe(field)
    expect(box.getByRole('option')).toBeTruthy()
    await userEvent.clear(field)
    await userEvent.type(field, 'nothing like it')
    box.getByText('No search results found')
  })

  it('closes in a small window when a hit is opened', async () => {
    onSmallWindow()
    const router = await openScreen('/')
    const box = await searchBox()
    await userEvent.type(box.getByRole('combobox'), 'web2')
    await userEvent.click(box.getByRole('option'))
    await waitFor(() => expect(router.currentRoute.value.path).toBe('/vps/14'))
    expect(box.queryByRole('listbox')).toBeNull()
  })

  it('asks the provider once for an 18-character term, and shows "No results" only after the answer', async () => {
    await openScreen('/')
    const box = await searchBox()
    const field = box.getByRole('combobox')
    tellProvider('slow', '/search')
    await userEvent.type(field, 'LIC-7F3A-91C2-44B0')
    expect(box.queryByText('No search results found')).toBeNull()
    expect((await box.findByRole('option')).textContent).toContain('License')
    await userEvent.type(field, '{Backspace}0')
    expect(requests.filter(({ address }) => address.startsWith('/search?'))).toHaveLength(1)
  })

  it('stays closed if the customer clicks elsewhere before the provider answers', async () => {
    await openScreen('/')
    const box = await searchBox()
    const { fetch } = provider
    let deliver = () => {}
    const delivery = new Promise<void>(resolve => (deliver = resolve))
    vi.spyOn(provider, 'fetch').mockImplementation(async request => {
      await delivery
      return fetch(request)
    })
    await userEvent.click(box.getByRole('combobox'))
    await userEvent.paste('LIC-7F3A-91C2-44B0')
    await box.findByText('Loading...')
    await userEvent.click(document.body)
    deliver()
    await new Promise(resolve => setTimeout(resolve))
    expect(box.getByRole('combobox').getAttribute('aria-expanded')).toBe('false')
  })

  it('asks again for a key that was not found, and keeps the hit when the index is reloaded', async () => {
    await openScreen('/')
    const box = await searchBox()
    const field = box.getByRole('combobox')
    tellProvider('fail', '/search')
    await userEvent.type(field, 'LIC-7F3A-91C2-44B0')
    await box.findByText(/could not answer/)
    tellProvider('normal')
    changeAnswer('/search?', () => ({ results: [] }))
    await userEvent.type(field, '{Backspace}0')
    await box.findByText('No search results found')
    changeAnswer('/search?', answer => answer)
    await userEvent.type(field, '{Backspace}0')
    await box.findByRole('option')
    outdateSearchIndex()
    await waitFor(() => expect(sent('GET /search')).toHaveLength(2))
    await userEvent.type(field, '{Backspace}0')
    await box.findByRole('option')
  })

  it('shows an error if the index fails to load, and retries when the customer types', async () => {
    tellProvider('fail', '/search')
    await openScreen('/')
    const box = await searchBox()
    await userEvent.type(box.getByRole('combobox'), 'web2')
    await box.findByText(/could not answer/)
    tellProvider('normal')
    await userEvent.type(box.getByRole('combobox'), '.')
    expect((await box.findByRole('option')).textContent).toContain('web2.sample.example')
  })

  it('loads the index of the new session when the session changes', async () => {
    await openScreen('/', { as: 'new' })
    const box = await searchBox()
    useAuthStore().install({ name: 'Kim Sample' }, signInAs('kim').id)
    await waitFor(() => expect(sent('GET /search')).toHaveLength(2))
    await userEvent.type(box.getByRole('combobox'), 'web2')
    expect((await box.findByRole('option')).textContent).toContain('web2.sample.example')
  })

  it('lists everything and gets the focus when its button is pressed, and closes at the next press', async () => {
    await openScreen('/')
    const box = await searchBox()
    await userEvent.type(box.getByRole('combobox'), 'web2')
    await userEvent.click(document.body)
    expect(box.queryAllByRole('option')).toEqual([])
    await userEvent.click(box.getByRole('button'))
    expect(box.getAllByRole('option').length).toBeGreaterThan(5)
    expect(document.activeElement).toBe(box.getByRole('combobox'))
    await userEvent.click(box.getByRole('button'))
    expect(box.getByRole('combobox')).toHaveProperty('value', '')
    expect(box.queryAllByRole('option')).toEqual([])
  })
})

describe('the page-wide widgets', () => {
  it('show the checklist when a new-password input gets the focus', async () => {
    await openScreen('/account/pass')
    await userEvent.click(await screen.findByLabelText('New Password'))
    expect(document.querySelectorAll('#pr-box li')).toHaveLength(6)
  })

  it('show one tip at a time, also for keyboard users', async () => {
    await openScreen('/')
    const cart = await screen.findByRole('link', { name: 'Cart' })
    cart.focus()
    await waitFor(() => expect(document.querySelector('.tooltip')?.textContent).toBe('Cart'))
    screen.getByRole('button', { name: 'Log Out' }).focus()
    await waitFor(() => expect(document.querySelector('.tooltip')?.textContent).toBe('Log Out'))
    expect(document.querySelectorAll('.tooltip')).toHaveLength(1)
  })
})
