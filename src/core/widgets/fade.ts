export const fadeIn = (element: HTMLElement, time: number) => fade(element, [0, 1], time)
export const fadeOut = (element: HTMLElement, time: number) => fade(element, [1, 0], time)

/** Resolves when the animation has ended, or immediately if the browser can't animate. */
async function fade(element: HTMLElement, opacity: number[], duration: number) {
  if (!('animate' in element)) return
  await element.animate({ opacity }, { duration, fill: 'forwards' }).finished
}
