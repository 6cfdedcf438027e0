import { computed, ref, shallowRef, watch } from 'vue'
import { failureText, logFailure } from '@/core/api/failures'
import { useAuthStore } from '@/core/stores/authStore'
import { useLoading } from '@/core/widgets/useLoading'
import {
  filterSearchResults,
  indexVersion,
  kindOf,
  loadSearchIndex,
  searchRemote,
  type SearchRow,
} from './searchIndex'

/** A term of this length is a key that only the provider can look up. */
const remoteTermLength = 18

/** What is typed into the search box, what it finds, and the hit that the keyboard has reached. */
export function useSearch() {
  const auth = useAuthStore()
  const {
    answer: ownIndex,
    failure: indexFailure,
    load,
  } = useLoading(() => loadSearchIndex(auth.sessionId), { label: 'search index failed' })

  /** What the provider has found beyond it, which stays when it is loaded anew. */
  const found = shallowRef<SearchRow[]>([])
  const index = computed(
    () => ownIndex.value && { ...ownIndex.value, results: [...ownIndex.value.results, ...found.value] },
  )

  const term = ref('')
  const isOpen = ref(false)
  const showsAll = ref(false)
  const isAsking = ref(false)
  const lookUpFailure = ref('')
  /** Why nothing may have been found. */
  const failure = computed(() => indexFailure.value || lookUpFailure.value)
  /** The position among the hits; -1 for none. */
  const selected = ref(-1)
  let lastRemoteTerm = ''

  const hits = computed(() => {
    const known = index.value
    if (!known) return []
    return showsAll.value
      ? known.results.filter(row => kindOf(known, row))
      : filterSearchResults(known, term.value)
  })

  function open(all: boolean) {
    isOpen.value = true
    showsAll.value = all
    if (indexFailure.value) void load()
  }

  function close() {
    isOpen.value = false
    selected.value = -1
  }

  async function askProvider(wanted: string) {
    lastRemoteTerm = wanted
    isAsking.value = true
    const rows = await searchRemote(wanted).catch((reason: unknown) => {
      logFailure('search failed', reason)
      if (term.value === wanted) lookUpFailure.value = failureText(reason)
      return []
    })
    found.value = [...found.value, ...rows]
    if (wanted !== lastRemoteTerm) return
    isAsking.value = false
    // What isn't there yet may be there later.
    if (!rows.length) lastRemoteTerm = ''
  }

  watch(term, wanted => {
    selected.value = -1
    lookUpFailure.value = ''
    if (!wanted) {
      close()
      return
    }
    // At once: opened by the answer, the list would cover the page that the customer has gone on to.
    open(false)
    if (wanted.length === remoteTermLength && wanted !== lastRemoteTerm) void askProvider(wanted)
  })

  function toggleSearchResults() {
    if (isOpen.value) {
      term.value = ''
      close()
      return
    }
    open(true)
    selected.value = hits.value.length ? 0 : -1
  }

  watch(indexVersion, load)
  // The index belongs to a session.
  watch(
    () => auth.sessionId,
    session => {
      ownIndex.value = undefined
      found.value = []
      isAsking.value = false
      term.value = lastRemoteTerm = ''
      if (session) void load()
    },
  )

  return { index, failure, isAsking, term, hits, isOpen, selected, close, toggleSearchResults }
}
