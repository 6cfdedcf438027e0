import { ref, watch, type Ref } from 'vue'

/** A value that the customer may change. Until he does, it follows the record that it came from. */
export function useDraft<Value extends string | number | boolean>(source: () => Value): Ref<Value> {
  const draft = ref(source()) as Ref<Value>
  watch(source, (next, previous) => {
    if (draft.value === previous) draft.value = next
  })
  return draft
}
