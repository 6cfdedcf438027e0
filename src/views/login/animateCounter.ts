const duration = 1000

/** Counts up to a number in about a second, and calls `show` with every step. Returns a function that stops it. */
export function animateCounter(end: number, show: (value: number) => void): () => void {
  if (end === 0) {
    show(0)
    return () => undefined
  }
  const step = Math.max(50, Math.floor(duration / end))
  const finish = Date.now() + duration

  const tick = () => {
    const remaining = Math.max((finish - Date.now()) / duration, 0)
    const value = Math.round(end - remaining * end)
    show(value)
    if (value === end) clearInterval(timer)
  }
  const timer = setInterval(tick, step)
  tick()
  return () => clearInterval(timer)
}
