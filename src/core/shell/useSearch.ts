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

/** The length of a licence key. Keys aren't in the index, so the provider has to look them up. */
const remoteTermLength = 18

/** The state of the search box: the typed term, the hits and the selected hit. */
export function useSearch() {
  const auth = useAuthStore()
  const {
    answer: ownIndex,
    failure: indexFailure,
    load,
  } = useLoading(() => loadSearchIndex(auth.sessionId), { label: 'search index failed' })

  /** Services that the provider found outside the index. They stay when the index is reloaded. */
  const found = shallowRef<SearchRow[]>([])
  const index = computed(
    () => ownIndex.value && { ...ownIndex.value, results: [...ownIndex.value.results, ...found.value] },
  )

  const term = ref('')
  const isOpen = ref(false)
  const showsAll = ref(false)
  const isAsking = ref(false)
  const lookUpFailure = ref('')
  /** An error that may be the reason why nothing was found. */
  const failure = computed(() => indexFailure.value || lookUpFailure.value)
  /** The position of the selected hit, or -1. */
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
    // Ask again if the same term is typed later: the service may exist by then.
    if (!rows.length) lastRemoteTerm = ''
  }

  watch(term, wanted => {
    selected.value = -1
    lookUpFailure.value = ''
    if (!wanted) {
      close()
      return
    }
    // Open the list now, not when the provider answers: it could cover a page that the customer has opened since.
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
  // Each session has its own index.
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
