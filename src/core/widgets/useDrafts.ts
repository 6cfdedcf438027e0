import { ref, toRaw, watch, type Ref } from 'vue'

/** The values of a record, each of which the customer may change. Until he does, it follows the record. */
export function useDrafts<Values extends object>(source: () => Values): Ref<Values> {
  const drafts = ref(source()) as Ref<Values>
  watch(source, (next, previous) => {
    for (const field in next) {
      if (toRaw(drafts.value)[field] === previous[field]) drafts.value[field] = next[field]
    }
  })
  return drafts
}
