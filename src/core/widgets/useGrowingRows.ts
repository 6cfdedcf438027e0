import { computed, ref, watch, type Ref } from 'vue'

const step = 40

/** Renders a long list step by step as the customer scrolls, so that typing and sorting stay fast. */
export function useGrowingRows<Row>(rows: Readonly<Ref<Row[]>>) {
  const limit = ref(step)
  watch(rows, () => {
    limit.value = step
  })

  const visibleRows = computed(() => rows.value.slice(0, limit.value))

  function growTo(position: number) {
    limit.value = Math.max(limit.value, position + step)
  }

  function growOnScroll({ target }: Event) {
    const { scrollHeight, scrollTop, clientHeight } = target as HTMLElement
    if (scrollHeight - scrollTop < 2 * clientHeight) limit.value += step
  }

  return { visibleRows, growTo, growOnScroll }
}
