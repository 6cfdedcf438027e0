import { defineStore } from 'pinia'
import { apiAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { logFailure, OutdatedAnswer } from '@/core/api/failures'
import { newestLoad } from '@/core/api/newestLoad'
import { afterYes, must, type Read } from '@/core/api/readAs'
import { useAuthStore } from './authStore'
import { useSiteStore } from './siteStore'

const emptyUser = { id: 0, firstName: '', lastName: '', username: '' }
const userAnswer = { ...emptyUser, id: must(0) }

export type User = Read<typeof emptyUser> & { isDeleting?: boolean }

export interface UserForm {
  firstName: string
  lastName: string
  username: string
  password: string
}

/** Without a password, the user keeps the current one. */
export type UserChanges = Omit<UserForm, 'password'> & { password?: string }

const newest = newestLoad()

/** Whether a user is the signed-in customer. */
export const isOwnUser = (id: number) => id === useAuthStore().user.account_id

/** The users of the account. Their endpoints are directly below the API's base address, such as `/apiv2/12`. */
export const useUsersStore = defineStore('users', {
  state: () => ({
    loading: false,
    /** Why the last load of the list or of a user failed. */
    error: false as unknown,
    users: [] as User[],
    user: { ...emptyUser },
  }),
  actions: {
    register: (values: UserForm) => apiClient.post(apiAddress('register'), values),

    /** A quiet load keeps the screen and what the customer has typed until the answer arrives. */
    async load(request: () => Promise<{ users: User[] } | { user: User }>, isQuiet = false) {
      if (!isQuiet) Object.assign(this, { loading: true, error: false })
      try {
        Object.assign(this, await newest(request, () => void this.load(request, true)))
      } catch (failure) {
        if (failure instanceof OutdatedAnswer) return
        logFailure('api failed', failure)
        if (!isQuiet) this.error = failure
      }
      this.loading = false
    },

    /** An answer that isn't a list counts as an empty one. */
    getAll() {
      return this.load(async () => ({
        users: await apiClient.get(useSiteStore().getBaseUrl(), afterYes([userAnswer])),
      }))
    },

    getById(id: number) {
      return this.load(async () => ({ user: await apiClient.get(apiAddress(id), userAnswer) }))
    },

    async update(id: number, values: UserChanges) {
      await apiClient.put(apiAddress(id), values)
      // Leave out the password, since this record is kept in the browser's storage.
      const { firstName, lastName, username } = values
      if (isOwnUser(id)) useAuthStore().changeUser({ firstName, lastName, username })
    },

    async delete(id: number) {
      const user = this.users.find(candidate => candidate.id === id)
      if (user) user.isDeleting = true
      try {
        await apiClient.delete(apiAddress(id))
      } catch (failure) {
        if (user) user.isDeleting = false
        throw failure
      }
      this.users = this.users.filter(candidate => candidate.id !== id)
      if (isOwnUser(id)) await useAuthStore().logout()
    },
  },
})
