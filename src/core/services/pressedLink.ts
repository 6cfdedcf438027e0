/** The address of the link that was just pressed. It lives for one navigation and survives no reload. */
let pressed = ''

/** Remembers a plain press; with a key held down the browser opens the link elsewhere. */
export function rememberPress(address: string, { ctrlKey, metaKey, shiftKey, altKey }: MouseEvent) {
  if (!(ctrlKey || metaKey || shiftKey || altKey)) pressed = address
}

/** Whether an address was reached by pressing its link, and not by reload, history or a foreign page. */
export function wasPressed(address: string) {
  const isPressed = pressed === address
  pressed = ''
  return isPressed
}
