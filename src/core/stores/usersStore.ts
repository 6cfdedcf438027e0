import { defineStore } from 'pinia'
import { apiAddress } from '@/core/api/addresses'
import { asDone, asList, asRecord } from '@/core/api/answers'
import { apiClient } from '@/core/api/apiClient'
import { logFailure, OutdatedAnswer } from '@/core/api/failures'
import { useAuthStore } from './authStore'
import { useSiteStore } from './siteStore'

export interface User {
  id: number
  firstName: string
  lastName: string
  username: string
  /** While its removal is under way. */
  isDeleting?: boolean
}

export interface UserForm {
  firstName: string
  lastName: string
  username: string
  password: string
}

/** Without a password the known one stays. */
export type UserChanges = Omit<UserForm, 'password'> & { password?: string }

/** Of several requests for the list or a user, the newest counts. */
let latest = 0

const isOwn = (id: number) => String(id) === String(useAuthStore().user.account_id)

/** The users beside the customer. Their addresses lie directly under the API's own. */
export const useUsersStore = defineStore('users', {
  state: () => ({
    loading: false,
    /** The failure of the last request for the list or for a user. */
    error: false as unknown,
    users: [] as User[],
    user: {} as Partial<User>,
  }),
  actions: {
    register: async (values: UserForm) => asDone(await apiClient.post(apiAddress('register'), values)),

    async load<Answer>(address: string, take: (answer: Answer) => void) {
      const turn = ++latest
      this.loading = true
      this.error = false
      try {
        const answer = await apiClient.get<Answer>(address)
        if (turn !== latest) return
        take(answer)
      } catch (failure) {
        if (turn !== latest || failure instanceof OutdatedAnswer) return
        logFailure('api failed', failure)
        this.error = failure
      }
      this.loading = false
    },

    getAll() {
      return this.load<User[] | null>(useSiteStore().getBaseUrl(), users => {
        this.users = asList(users)
      })
    },

    getById(id: number) {
      return this.load<User | null>(apiAddress(id), user => {
        this.user = { ...asRecord(user, 'username'), id }
      })
    },

    async update(id: number, values: UserChanges) {
      asDone(await apiClient.put(apiAddress(id), values))
      // A password has no place in the record, which the browser stores.
      const { firstName, lastName, username } = values
      if (isOwn(id)) useAuthStore().changeUser({ firstName, lastName, username })
    },

    async delete(id: number) {
      const user = this.users.find(candidate => candidate.id === id)
      if (user) user.isDeleting = true
      try {
        asDone(await apiClient.delete(apiAddress(id)))
      } catch (failure) {
        if (user) user.isDeleting = false
        throw failure
      }
      this.users = this.users.filter(candidate => candidate.id !== id)
      if (isOwn(id)) await useAuthStore().logout()
    },
  },
})
