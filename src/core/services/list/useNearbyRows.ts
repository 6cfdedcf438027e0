import { measureElement, useWindowVirtualizer } from '@tanstack/vue-virtual'
import { computed, getCurrentInstance, onScopeDispose, ref, type Ref } from 'vue'

/** Tables with up to this many rows are rendered completely. Longer ones are virtualized. */
const drawnWhole = 300

/**
 * Virtualizes a long table: returns the rows near the viewport, and the height of the rows that are left out above and
 * below. Each `tr` needs its index and is measured: `:ref="drawn.measure" :data-index="drawn.first + position"`.
 */
export function useNearbyRows<Row>(
  rows: Readonly<Ref<Row[]>>,
  table: Readonly<Ref<HTMLElement | null>>,
  rowHeight: number,
) {
  const isPrinting = ref(false)
  const component = getCurrentInstance()
  const setPrinting = ({ type }: Event) => {
    isPrinting.value = type === 'beforeprint'
    // Render synchronously: the browser captures the page as soon as the event handlers have run.
    component?.update()
  }
  // Run before other listeners, which may read the rows that will be printed.
  const early = { capture: true }
  addEventListener('beforeprint', setPrinting, early)
  addEventListener('afterprint', setPrinting, early)
  onScopeDispose(() => {
    removeEventListener('beforeprint', setPrinting, early)
    removeEventListener('afterprint', setPrinting, early)
  })

  const isWhole = computed(() => rows.value.length <= drawnWhole || isPrinting.value)
  // The height of the first measured row is the estimate for all others. With a worse estimate, rows jump in Safari,
  // which has no scroll anchoring, and scrolling to the end stops halfway.
  let usualHeight = 0
  const virtualizer = useWindowVirtualizer(
    computed(() => ({
      count: isWhole.value ? 0 : rows.value.length,
      estimateSize: () => usualHeight || rowHeight,
      measureElement(...row: Parameters<typeof measureElement>) {
        const height = measureElement(...row)
        usualHeight ||= height
        return height
      },
      overscan: 20,
      scrollMargin: table.value ? table.value.getBoundingClientRect().top + scrollY : 0,
    })),
  )

  // Most browsers correct the small remaining error themselves. Correcting it here would stop a smooth scroll.
  virtualizer.value.shouldAdjustScrollPositionOnItemSizeChange = () => false
  const measure = (row: unknown) => virtualizer.value.measureElement(row as Element | null)

  return computed(() => {
    if (isWhole.value) return { rows: rows.value, first: 0, above: 0, below: 0, measure: undefined }

    const near = virtualizer.value.getVirtualItems()
    const { scrollMargin } = virtualizer.value.options
    return {
      measure,
      first: near[0]?.index ?? 0,
      rows: near.flatMap(({ index }) => rows.value[index] ?? []),
      above: (near[0]?.start ?? scrollMargin) - scrollMargin,
      below: virtualizer.value.getTotalSize() - ((near.at(-1)?.end ?? scrollMargin) - scrollMargin),
    }
  })
}
