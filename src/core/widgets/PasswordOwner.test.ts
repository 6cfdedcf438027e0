import { waitFor } from '@testing-library/vue'
import { expect, it } from 'vitest'
import { openScreen } from '#tests/openScreen'

it.each([
  ['/vps/12/change_root_password', 'root@web1.sample.example'],
  ['/vps/12/reinstall_os', 'root@web1.sample.example'],
  ['/vps/12/change_webuzo_password', 'webuzo@web1.sample.example'],
  ['/vps/order', 'root@'],
  ['/vps/12/restore', 'kim@example.com'],
  ['/account/pass', 'kim@example.com'],
  ['/websites/1008/migration', '@'],
])('gives the password field of %s exactly one user name: %s', async (path, owner) => {
  await openScreen(path)
  const password = await waitFor(() => {
    const input = document.querySelector<HTMLInputElement>('main input[type=password]')
    expect(input).not.toBeNull()
    return input
  })
  const names = password?.form?.querySelectorAll<HTMLInputElement>('[autocomplete=username]') ?? []
  expect([...names].map(({ value }) => value)).toEqual([owner])
})
