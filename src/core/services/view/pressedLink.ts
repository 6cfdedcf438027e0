/** The route whose link or button was clicked last. `wasPressed` clears it, and so does a reload. */
let pressed = ''

export function rememberAction(address: string) {
  pressed = address
}

/** Remembers a plain click. With a modifier key, the browser opens the link in another tab or window. */
export function rememberPress(address: string, { ctrlKey, metaKey, shiftKey, altKey }: MouseEvent) {
  if (!(ctrlKey || metaKey || shiftKey || altKey)) rememberAction(address)
}

/** Whether a route was opened by a click on its link, and not by a reload, the history or another site. */
export function wasPressed(address: string) {
  const isPressed = pressed === address
  pressed = ''
  return isPressed
}
