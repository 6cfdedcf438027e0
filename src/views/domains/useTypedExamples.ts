import { onScopeDispose, ref } from 'vue'

/** Letters appear at this pace, in milliseconds; a whole name stands as long as so many letters would take. */
const pace = 90
const rest = 20

/** Shows examples one after another, once, as if they were typed; they stand still for people who prefer less motion. */
export function useTypedExamples(examples: string[]) {
  const shown = ref(examples[0] ?? '')
  if (matchMedia('(prefers-reduced-motion: reduce)').matches) return shown

  let [position, letters] = [0, 0]
  const timer = setInterval(() => {
    const example = examples[position] ?? ''
    shown.value = example.slice(0, ++letters)
    if (letters < example.length + rest) return
    letters = 0
    if (++position === examples.length) clearInterval(timer)
  }, pace)
  onScopeDispose(() => clearInterval(timer))
  return shown
}
