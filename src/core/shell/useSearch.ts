import { computed, ref, watch } from 'vue'
import { logFailure } from '@/core/api/failures'
import { useAuthStore } from '@/core/stores/authStore'
import { useLoading } from '@/core/widgets/useLoading'
import { filterSearchResults, indexVersion, kindOf, loadSearchIndex, searchRemote } from './searchIndex'

/** A term of this length is a key that only the provider can look up. */
const remoteTermLength = 18

/** What is typed into the search box, what it finds, and the hit that the keyboard has reached. */
export function useSearch() {
  const auth = useAuthStore()
  const {
    answer: index,
    failure,
    load,
  } = useLoading(() => loadSearchIndex(auth.sessionId), 'search index failed')

  const term = ref('')
  const isOpen = ref(false)
  const showsAll = ref(false)
  const isAsking = ref(false)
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
    if (failure.value) void load()
  }

  function close() {
    isOpen.value = false
    selected.value = -1
  }

  async function askProvider(wanted: string) {
    lastRemoteTerm = wanted
    isAsking.value = true
    try {
      const found = await searchRemote(wanted)
      if (index.value) index.value = { ...index.value, results: [...index.value.results, ...found] }
    } catch (reason) {
      logFailure('search failed', reason)
    }
    isAsking.value = false
  }

  watch(term, async wanted => {
    selected.value = -1
    showsAll.value = false
    if (!wanted) {
      close()
      return
    }
    if (wanted.length === remoteTermLength && wanted !== lastRemoteTerm) await askProvider(wanted)
    if (term.value === wanted) open(false)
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
      index.value = undefined
      term.value = lastRemoteTerm = ''
      if (session) void load()
    },
  )

  return { index, failure, isAsking, term, hits, isOpen, selected, close, toggleSearchResults }
}
