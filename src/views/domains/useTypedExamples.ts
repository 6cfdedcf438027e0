import { onScopeDispose, ref } from 'vue'

/** Letters appear at this pace, in milliseconds; a whole name stands as long as so many letters would take. */
const pace = 45
const rest = 15

/** So many at a time: what moves for more than five seconds keeps some people from reading anything else. */
const atOnce = 3

/** The next search goes on where the last one stopped. */
let position = 0

/** Shows some examples one after another, as if they were typed; they stand still for people who prefer less motion. */
export function useTypedExamples(examples: string[]) {
  const shown = ref(examples[0] ?? '')
  if (matchMedia('(prefers-reduced-motion: reduce)').matches) return shown

  let [letters, left] = [0, atOnce]
  const timer = setInterval(() => {
    const example = examples[position % examples.length] ?? ''
    shown.value = example.slice(0, ++letters)
    if (letters < example.length + rest) return
    letters = 0
    position++
    if (--left === 0) clearInterval(timer)
  }, pace)
  onScopeDispose(() => clearInterval(timer))
  return shown
}
