import type { User } from '@/core/stores/usersStore'
import { recordsOf } from '../provider'

export const user = (changes: Partial<User> = {}): User => ({
  id: 1001,
  firstName: 'Kim',
  lastName: 'Sample',
  username: 'kim',
  ...changes,
})

export const usersOf = recordsOf(({ customer }) => [
  user({
    id: customer.account_id,
    firstName: customer.name.split(' ')[0],
    lastName: customer.name.split(' ')[1],
  }),
  ...(customer.isEmpty
    ? []
    : [user({ id: 5002, firstName: 'Robin', lastName: 'Accounts', username: 'robin' })]),
])
