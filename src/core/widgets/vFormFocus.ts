import { nextTick, type DirectiveBinding } from 'vue'
import { focusHeading } from './focusHeading'

const nameOf = (button: Element) => button.getAttribute('aria-label') ?? button.textContent.trim()

/** The name of the button that last had the focus. The button itself is often replaced by the form that it opens. */
let lastButton = ''
document.addEventListener('focusin', ({ target }) => {
  if (target instanceof HTMLButtonElement) lastButton = nameOf(target)
})

/** The name of the button that opened each form. */
const openers = new WeakMap<HTMLElement, string>()

function enter(form: HTMLElement) {
  openers.set(form, lastButton)
  form.querySelector<HTMLElement>('input, select, textarea')?.focus()
}

async function leave(form: HTMLElement) {
  await nextTick()
  if (document.activeElement !== document.body) return
  // Search by name, since Vue may have rendered a new button.
  const buttons = [...document.querySelectorAll<HTMLElement>('main button')]
  const opener = buttons.find(button => nameOf(button) === openers.get(form))
  if (opener) opener.focus()
  else focusHeading()
}

/**
 * For forms that open within the page. Focuses the first field when the form opens, and the button that opened it
 * when the form closes. A form that stays in the DOM while it is closed needs a flag: `v-form-focus="isOpen"`.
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
