import { nextTick, type DirectiveBinding } from 'vue'
import { focusHeading } from './focusHeading'

const nameOf = (button: Element) => button.getAttribute('aria-label') ?? button.textContent.trim()

/** The button that had the keyboard last, by its name: the form that it opens often takes its place. */
let lastButton = ''
document.addEventListener('focusin', ({ target }) => {
  if (target instanceof HTMLButtonElement) lastButton = nameOf(target)
})

/** By form, the button that opened it. */
const openers = new WeakMap<HTMLElement, string>()

function enter(form: HTMLElement) {
  openers.set(form, lastButton)
  form.querySelector<HTMLElement>('input, select, textarea')?.focus()
}

async function leave(form: HTMLElement) {
  await nextTick()
  if (document.activeElement !== document.body) return
  // The button may have been drawn anew.
  const buttons = [...document.querySelectorAll<HTMLElement>('main button')]
  const opener = buttons.find(button => nameOf(button) === openers.get(form))
  if (opener) opener.focus()
  else focusHeading()
}

/**
 * A form that opens within the page takes the keyboard to its first field, and gives it back when it closes. One that
 * stays in the page while it is closed tells so: `v-form-focus="isOpen"`.
 */
export const vFormFocus = {
  mounted(form: HTMLElement, { value = true }: DirectiveBinding<boolean | undefined>) {
    if (value) enter(form)
  },
  async updated(form: HTMLElement, { value, oldValue }: DirectiveBinding<boolean | undefined>) {
    if (value === oldValue) return
    if (value) enter(form)
    else await leave(form)
  },
  unmounted: leave,
}
