import userEvent from '@testing-library/user-event'
import { screen, waitFor, within } from '@testing-library/vue'
import { describe, expect, it, vi } from 'vitest'
import { changing } from '@/core/api/newestLoad'
import { useAuthStore } from '@/core/stores/authStore'
import { useUsersStore } from '@/core/stores/usersStore'
import { openScreen } from '#tests/openScreen'
import { press } from '#tests/press'
import { changeAnswer, provider, sent, tellProvider } from '#tests/provider'

const fill = async (label: string, text: string) => userEvent.type(await screen.findByLabelText(label), text)

/** Presses "Delete" beside a user, checks the text of the confirmation and answers it. */
async function remove(name: string, question: RegExp, answer: string) {
  const row = within(await screen.findByRole('row', { name: new RegExp(name) }))
  await userEvent.click(row.getByRole('button', { name: 'Delete' }))
  const dialog = within(await screen.findByRole('dialog'))
  dialog.getByText(question)
  await userEvent.click(dialog.getByRole('button', { name: answer }))
}

describe('list of users', () => {
  it('deletes a user after a confirmation', async () => {
    await openScreen('/users')
    const question = /^Robin Accounts \(robin\)\s+This action cannot be undone\.$/
    await remove('Robin', question, 'Cancel')
    expect(sent('DELETE /5002')).toEqual([])
    tellProvider('fail', '5002')
    await remove('Robin', question, 'Delete')
    await screen.findByText(/Please look at the list of users/)
    tellProvider('normal')
    await remove('Robin', question, 'Delete')
    await waitFor(() => expect(screen.queryByText('Robin')).toBeNull())
    expect(sent('DELETE /5002')).toHaveLength(2)
    expect(sent('GET /logout')).toEqual([])
  })

  it('reports a refused deletion even if the customer has left the list', async () => {
    const router = await openScreen('/users')
    const { fetch } = provider
    let answer = () => {}
    const isAnswered = new Promise<void>(resolve => (answer = resolve))
    vi.spyOn(provider, 'fetch').mockImplementation(async request => {
      if (request.method === 'DELETE') await isAnswered
      return fetch(request)
    })
    tellProvider('refuse', '5002')
    await remove('Robin', /cannot be undone/, 'Delete')
    await router.push('/vps')
    await router.push('/users')
    answer()
    const dialog = within(await screen.findByRole('dialog', { name: 'robin' }))
    dialog.getByText('This is not possible now.')
  })

  it('warns customers who delete their own user, then signs them out', async () => {
    const router = await openScreen('/users')
    await remove('Kim', /You are signed in as this user/, 'Delete')
    await waitFor(() => expect(router.currentRoute.value.path).toBe('/login'))
  })
})

it.each(['null', 'words'] as const)(
  'shows an empty list, and no error, if the answer (%s) is not a list',
  async behaviour => {
    tellProvider(behaviour, '/apiv2')
    await openScreen('/users')
    await waitFor(() => expect(screen.queryByRole('status', { name: 'Loading...' })).toBeNull())
    await screen.findByRole('columnheader', { name: 'Username' })
    expect(screen.queryByText(/Error loading/)).toBeNull()
  },
)

describe('user form', () => {
  it('adds a user with a long enough password, and confirms that on the list', async () => {
    const router = await openScreen('/users/edit/0')
    await screen.findByRole('heading', { name: 'Add User' })
    await press('Save')
    await screen.findByText('Password is required')
    await fill('First Name', 'Sam')
    await fill('Last Name', 'Sample')
    await fill('Username', 'robin')
    await fill('Password', '12345')
    await press('Save')
    await screen.findByText('Password must be at least 6 characters')
    await fill('Password', '6')
    await press('Save')
    expect((await screen.findByRole('alert')).textContent).toContain('The username robin is taken.')
    await fill('Username', '2')
    tellProvider('fail', '/register')
    await press('Save')
    await screen.findByText(/Please look at the list of users/)
    tellProvider('normal')
    await press('Save')
    await waitFor(() => expect(router.currentRoute.value.path).toBe('/users'))
    await screen.findByText('User added')
  })

  it('updates the signed-in customer without storing their password in the browser', async () => {
    await openScreen('/users/edit/1001')
    const name = await screen.findByLabelText('First Name')
    await waitFor(() => expect(name).toHaveProperty('value', 'Kim'))
    await userEvent.type(name, 'berly')
    await fill('Password', 'Secret#1')
    await press('Save')
    await screen.findByText('User updated')
    expect(sent('PUT /1001')).toEqual([
      { firstName: 'Kimberly', lastName: 'Sample', username: 'kim', password: 'Secret#1' },
    ])
    expect(JSON.parse(localStorage.getItem('user')!)).toMatchObject({
      firstName: 'Kimberly',
      account_id: 1001,
    })
    expect(JSON.stringify(localStorage)).not.toContain('Secret#1')
  })

  it('sends no password if none was entered, so that the old one stays', async () => {
    await openScreen('/users/edit/5002')
    const signedIn = localStorage.getItem('user')
    await press('Save')
    await screen.findByText('User updated')
    expect(sent('PUT /5002')).toEqual([{ firstName: 'Robin', lastName: 'Accounts', username: 'robin' }])
    expect(localStorage.getItem('user')).toBe(signedIn)
  })

  it('does not show the previous user when loading another one fails', async () => {
    const router = await openScreen('/users/edit/1001')
    await screen.findByLabelText('First Name')
    await router.push('/users/edit/9')
    await screen.findByText(/There is no such user/)
    expect(screen.queryByLabelText('First Name')).toBeNull()
  })

  it('stays on the form that the customer has opened while another user was being saved', async () => {
    const router = await openScreen('/users/edit/5002')
    await screen.findByLabelText('First Name')
    let arrive: (() => void) | undefined
    changeAnswer('/5002', answer => new Promise<unknown>(resolve => (arrive = () => resolve(answer))))
    await press('Save')
    await waitFor(() => expect(arrive).toBeDefined())
    await router.push('/users/edit/1001')
    arrive?.()
    await screen.findByText('User updated')
    expect(router.currentRoute.value.path).toBe('/users/edit/1001')
  })

  it('keeps edited fields and updates the others when the form reloads after a pending change', async () => {
    let end: () => void = () => undefined
    void changing(() => new Promise<void>(resolve => (end = resolve)))
    await openScreen('/users/edit/5002')
    await fill('First Name', 'a')
    changeAnswer('/5002', user => ({ ...user, username: 'bob' }))
    end()
    await waitFor(() => expect(screen.getByLabelText('Username')).toHaveProperty('value', 'bob'))
    expect(screen.getByLabelText('First Name')).toHaveProperty('value', 'Robina')
  })

  it('ignores a stale response for another user', async () => {
    await openScreen('/users/edit/5002')
    await screen.findByLabelText('First Name')
    const store = useUsersStore()
    vi.useFakeTimers({ toFake: ['setTimeout'] })
    tellProvider('slow', '/1001')
    const overtaken = store.getById(1001)
    await store.getById(5002)
    await vi.advanceTimersByTimeAsync(3000)
    await overtaken
    vi.useRealTimers()
    expect(await screen.findByLabelText('First Name')).toHaveProperty('value', 'Robin')
  })

  it('shows no alert for a save whose session has ended', async () => {
    await openScreen('/users/edit/5002')
    const save = await screen.findByRole('button', { name: 'Save' })
    save.click()
    useAuthStore().sessionId = 'the next'
    await waitFor(() => expect(save).toHaveProperty('disabled', true))
    await waitFor(() => expect(save).toHaveProperty('disabled', false))
    expect(screen.queryByRole('alert')).toBeNull()
  })
})
