import userEvent from '@testing-library/user-event'
import { screen, waitFor, within } from '@testing-library/vue'
import { describe, expect, it, vi } from 'vitest'
import { useSiteStore } from '@/core/stores/siteStore'
import { openScreen } from '#tests/openScreen'
import { requests, sent, tellProvider } from '#tests/provider'
import { isActiveSection } from './menuItems'

const body = document.body.classList

describe('the side menu', () => {
  it('remembers what a press of its button does', async () => {
    await openScreen('/')
    const button = await screen.findByRole('button', { name: 'Menu' })
    await userEvent.click(button)
    expect(document.cookie).toContain('toggleState=closed')
    expect(body.contains('sidebar-collapse')).toBe(true)
    await userEvent.click(button)
    expect(document.cookie).toContain('toggleState=opened')
    expect(body.contains('sidebar-collapse')).toBe(false)
  })

  it('opens over a small window, never collapses there, and closes with a press elsewhere', async () => {
    document.cookie = 'toggleState=closed; path=/'
    vi.spyOn(window, 'matchMedia').mockImplementation(
      media => Object.assign(new EventTarget(), { matches: true, media }) as unknown as MediaQueryList,
    )
    await openScreen('/')
    await userEvent.click(await screen.findByRole('button', { name: 'Menu' }))
    expect([...body]).toEqual(expect.arrayContaining(['sidebar-open']))
    expect(body.contains('sidebar-collapse')).toBe(false)
    await userEvent.click(screen.getByRole('main'))
    expect(body.contains('sidebar-open')).toBe(false)
    expect(document.cookie).toContain('toggleState=closed')
  })

  it.each([
    ['/cart', true],
    ['/cart/7,9', true],
    ['/cartx', false],
    ['/account/pass', false],
  ])('counts %s to billing: %s', (path, expected) => {
    expect(isActiveSection(['cart', 'invoices'], path)).toBe(expected)
  })
})

it('leads along the breadcrumbs, but neither to the current page nor to an empty path', async () => {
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

describe('the global search', () => {
  it('filters as one types, and opens a hit with the keyboard', async () => {
    const router = await openScreen('/')
    const field = await screen.findByPlaceholderText('Search...')
    await waitFor(() => expect(requests.some(({ address }) => address === '/search')).toBe(true))
    await userEvent.type(field, 'WEB2{ArrowUp}{ArrowDown}{Enter}')
    await waitFor(() => expect(router.currentRoute.value.path).toBe('/vps/14'))
    await userEvent.clear(field)
    await userEvent.type(field, 'nothing like it')
    await screen.findByText('No search results found')
  })

  it('asks the provider once for a term of 18 characters', async () => {
    await openScreen('/')
    const field = await screen.findByPlaceholderText('Search...')
    await userEvent.type(field, 'LIC-7F3A-91C2-44B0')
    await waitFor(() => expect(document.querySelector('.searchbox-row')?.textContent).toContain('License'))
    await userEvent.type(field, '{Backspace}0')
    expect(requests.filter(({ address }) => address.startsWith('/search?'))).toHaveLength(1)
  })

  it('tells a lost index from an empty one, and asks again when it is needed', async () => {
    tellProvider('fail', '/search')
    await openScreen('/')
    const field = await screen.findByPlaceholderText('Search...')
    await userEvent.type(field, 'web2')
    const box = within(screen.getByRole('search'))
    await box.findByText(/could not answer/)
    tellProvider('normal')
    await userEvent.type(field, '.')
    expect((await box.findByRole('link')).textContent).toContain('web2.sample.example')
  })

  it('shows everything at a press, and hides it at the next', async () => {
    await openScreen('/')
    await waitFor(() => expect(sent('GET /search')).toHaveLength(1))
    const box = within(await screen.findByRole('search'))
    await userEvent.type(box.getByRole('textbox'), 'web2')
    await userEvent.click(document.body)
    expect(box.queryAllByRole('link')).toEqual([])
    await userEvent.click(box.getByRole('button'))
    expect(box.getAllByRole('link').length).toBeGreaterThan(5)
    await userEvent.click(box.getByRole('button'))
    expect(box.getByRole('textbox')).toHaveProperty('value', '')
    expect(box.queryAllByRole('link')).toEqual([])
  })
})

describe('the page-wide widgets', () => {
  it('give a new password its checklist, wherever it appears', async () => {
    await openScreen('/account/pass')
    await userEvent.click(await screen.findByLabelText('New Password'))
    expect(document.querySelectorAll('#pr-box li')).toHaveLength(6)
  })

  it('show one tip at a time, for the keyboard too', async () => {
    await openScreen('/')
    const cart = await screen.findByRole('link', { name: 'Cart' })
    cart.focus()
    await waitFor(() => expect(document.querySelector('.tooltip')?.textContent).toBe('Cart'))
    screen.getByRole('button', { name: 'Log Out' }).focus()
    await waitFor(() => expect(document.querySelector('.tooltip')?.textContent).toBe('Log Out'))
    expect(document.querySelectorAll('.tooltip')).toHaveLength(1)
  })
})
