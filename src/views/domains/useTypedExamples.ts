import { onScopeDispose, ref } from 'vue'

/** In milliseconds per letter. */
const pace = 45
/** The pause after a complete name, as a number of letters. */
const rest = 15

/** The number of examples per visit. Some people can't read beside an animation, so it ends within five seconds. */
const atOnce = 3

/** The index of the next example. It is kept between visits, so that each one shows other examples. */
let position = 0

/** Types a few examples one after another. If the customer prefers reduced motion, it shows one without animation. */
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
