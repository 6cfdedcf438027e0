import { measureElement, useWindowVirtualizer } from '@tanstack/vue-virtual'
import { computed, getCurrentInstance, onScopeDispose, ref, type Ref } from 'vue'

/** So many rows are drawn whole; of a longer table only those near the window. */
const drawnWhole = 300

/**
 * The rows of a long table that are worth drawing, and the room that the others take above and below them. Each `tr`
 * has its position as `data-index` and is measured: `:ref="drawn.measure" :data-index="drawn.first + position"`.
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
    // At once: the browser takes its picture when this has run.
    component?.update()
  }
  // Before others look at what will be printed.
  const early = { capture: true }
  addEventListener('beforeprint', setPrinting, early)
  addEventListener('afterprint', setPrinting, early)
  onScopeDispose(() => {
    removeEventListener('beforeprint', setPrinting, early)
    removeEventListener('afterprint', setPrinting, early)
  })

  const isWhole = computed(() => rows.value.length <= drawnWhole || isPrinting.value)
  // A row counts as high as the first one that was drawn. With a worse guess the rows jump in Safari, which holds none in its
  // place, and a scroll to the end stops on the way.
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

  // What little is left, most browsers correct themselves; a correction from here would stop a smooth scroll.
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
