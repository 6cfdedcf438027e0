import { ref, toRaw, watch, type Ref } from 'vue'

/** Returns an editable copy of a record. Each value follows the source until the customer changes that value. */
export function useDrafts<Values extends object>(source: () => Values): Ref<Values> {
  const drafts = ref(source()) as Ref<Values>
  watch(source, (next, previous) => {
    for (const field in next) {
      if (toRaw(drafts.value)[field] === previous[field]) drafts.value[field] = next[field]
    }
  })
  return drafts
}
