/** The address whose button was just pressed. It lives for one navigation and survives no reload. */
let pressed = ''

export function rememberAction(address: string) {
  pressed = address
}

/** Remembers a plain press; with a key held down the browser opens the link elsewhere. */
export function rememberPress(address: string, { ctrlKey, metaKey, shiftKey, altKey }: MouseEvent) {
  if (!(ctrlKey || metaKey || shiftKey || altKey)) rememberAction(address)
}

/** Whether an address was reached by pressing its link, and not by reload, history or a foreign page. */
export function wasPressed(address: string) {
  const isPressed = pressed === address
  pressed = ''
  return isPressed
}
