import { toRef, type Ref } from 'vue'
import { useDrafts } from './useDrafts'

/** Returns an editable copy of a value. It follows the source until the customer changes it. */
export const useDraft = <Value extends string | number | boolean>(source: () => Value): Ref<Value> =>
  toRef(useDrafts(() => ({ value: source() })).value, 'value')
