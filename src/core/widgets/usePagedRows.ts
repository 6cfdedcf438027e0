import { computed, ref, watch } from 'vue'

type Value = string | number | null | undefined

const isAbsent = (value: Value) => value === null || value === undefined

/** Compares numbers by value and texts by character code. */
function compare(a: Value, b: Value, sign: number) {
  if (a === b) return 0
  return (a as number) > (b as number) ? sign : -sign
}

/** Returns the texts that the search looks at. Tables show booleans as icons, so they are left out. */
const textsOf = (row: object) =>
  (Object.values(row) as (Value | boolean)[])
    .filter(value => typeof value !== 'boolean')
    .map(value => String(value ?? '').toLowerCase())

interface Options<Row> {
  /** Without a key, the rows keep their order. */
  sortKey?: keyof Row & string
  pageSize?: number
  /** The values to sort by, for fields whose texts are formatted for reading. */
  sortValues?: Partial<Record<string, (row: Row) => Value>>
}

/** Searches, sorts and paginates rows in the browser. Rows without a value come last in both sort directions. */
export function usePagedRows<Row extends object>(
  source: () => Row[],
  { sortKey, pageSize: firstSize = 50, sortValues = {} }: Options<Row>,
) {
  const searchText = ref('')
  const pageSize = ref(firstSize)
  const page = ref(1)
  const key = ref<string>(sortKey ?? '')
  const direction = ref<'asc' | 'desc'>('desc')

  const found = computed(() => {
    const wanted = searchText.value.toLowerCase()
    if (!wanted) return source()
    return source().filter(row => textsOf(row).some(text => text.includes(wanted)))
  })
  const sorted = computed(() => {
    const sign = direction.value === 'asc' ? 1 : -1
    const valueOf = sortValues[key.value] ?? ((row: Row) => row[key.value as keyof Row] as Value)
    return [...found.value].sort((rowA, rowB) => {
      const [a, b] = [valueOf(rowA), valueOf(rowB)]
      return Number(isAbsent(a)) - Number(isAbsent(b)) || compare(a ?? '', b ?? '', sign)
    })
  })
  const pageCount = computed(() => Math.max(1, Math.ceil(found.value.length / pageSize.value)))
  const rows = computed(() =>
    sorted.value.slice((page.value - 1) * pageSize.value, page.value * pageSize.value),
  )

  watch([pageSize, found], () => {
    page.value = 1
  })

  /** Sorts by a field in ascending order, or reverses the direction if the rows are already sorted by it. */
  function sortBy(field: string) {
    direction.value = key.value === field && direction.value === 'asc' ? 'desc' : 'asc'
    key.value = field
  }

  const sortMark = (field: string) => (key.value === field ? { asc: '▲', desc: '▼' }[direction.value] : '')

  return { searchText, pageSize, page, pageCount, rows, sortBy, sortMark }
}
