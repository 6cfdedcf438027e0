import { toRef, type Ref } from 'vue'
import { useDrafts } from './useDrafts'

/** A value that the customer may change. Until he does, it follows the record that it came from. */
export const useDraft = <Value extends string | number | boolean>(source: () => Value): Ref<Value> =>
  toRef(useDrafts(() => ({ value: source() })).value, 'value')
