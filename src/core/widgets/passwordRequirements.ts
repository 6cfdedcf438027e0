import { fadeIn, fadeOut } from './fade'

export interface RequirementOptions {
  numCharacters: number
  useLowercase: boolean
  useUppercase: boolean
  useNumbers: boolean
  useSpecial: boolean
  /** Whether to list "Both Passwords Match" in forms that ask for the password twice. */
  matchPass: boolean
  /** The CSS class of the box. */
  style: string
  fadeTime: number
}

const defaults: RequirementOptions = {
  numCharacters: 8,
  useLowercase: true,
  useUppercase: true,
  useNumbers: true,
  useSpecial: true,
  matchPass: true,
  style: 'light',
  fadeTime: 300,
}

/** Only these characters count as special. */
const specialCharacters = Array.from('!,%&@#$^*?_~')
const listedSpecials = specialCharacters.join(' ')
const hasSpecial = (password: string) => specialCharacters.some(character => password.includes(character))

/** Whether a password meets the default requirements. */
export const isStrongPassword = (password: string) =>
  Array.from(password).length >= defaults.numCharacters &&
  [/[a-z]/, /[A-Z]/, /\d/].every(needed => needed.test(password)) &&
  hasSpecial(password)

/** Appends the accepted special characters to a text that asks for one. */
export const nameSpecials = (text: string) => `${text} ${listedSpecials}`

interface Requirement {
  /** The CSS class of the list item. */
  id: string
  text: string
  isListed: boolean
  isMet: (password: string) => boolean
}

/** Returns the new-password inputs of the same form: the password and usually its repetition. */
const entriesBeside = (input: HTMLInputElement) => [
  ...(input.form ?? document).querySelectorAll<HTMLInputElement>('input.pr-password'),
]

function requirementsOf(input: HTMLInputElement, options: RequirementOptions): Requirement[] {
  const requirement = (id: string, text: string, isListed: boolean, isMet: Requirement['isMet']) => ({
    id: `pr-${id}`,
    text,
    isListed,
    isMet,
  })
  const holds = (pattern: RegExp) => (password: string) => pattern.test(password)
  const isRepeated = () => new Set(entriesBeside(input).map(({ value }) => value)).size === 1
  const hasTwoEntries = entriesBeside(input).length > 1

  return [
    requirement(
      'numCharacters',
      '# of characters',
      true,
      value => Array.from(value).length >= options.numCharacters,
    ),
    requirement('useLowercase', 'Lowercase letter', options.useLowercase, holds(/[a-z]/)),
    requirement('matchPassUI', 'Both Passwords Match', options.matchPass && hasTwoEntries, isRepeated),
    requirement('useUppercase', 'Capital letter', options.useUppercase, holds(/[A-Z]/)),
    requirement('useNumbers', 'Number', options.useNumbers, holds(/\d/)),
    requirement('useSpecial', 'Special character', options.useSpecial, hasSpecial),
  ]
}

function drawBox(requirements: Requirement[], { numCharacters, style, useSpecial }: RequirementOptions) {
  const element = (tag: string, className = '', text = '') =>
    Object.assign(document.createElement(tag), { className, textContent: text })

  // Screen readers announce an element with the role `status`.
  const box = Object.assign(element('div', style), { id: 'pr-box', role: 'status' })
  const inner = Object.assign(element('div'), { id: 'pr-box-inner' })
  const list = element('ul')
  for (const { id, text } of requirements) {
    const item = element('li', id)
    item.append(element('span'), text)
    list.append(item)
  }
  inner.append(
    element(
      'p',
      '',
      `The minimum password length is ${numCharacters} characters and must contain at least 1 lowercase letter, 1 capital letter, 1 number, and 1 special character.`,
    ),
    list,
  )
  if (useSpecial) inner.append(element('code', '', listedSpecials))
  box.append(element('i'), inner)
  return box
}

function placeBelow(box: HTMLElement, input: HTMLInputElement) {
  const { top, left } = input.getBoundingClientRect()
  box.style.top = `${top + window.scrollY + input.clientHeight}px`
  box.style.left = `${left + window.scrollX}px`
}

const attached = new WeakSet<HTMLInputElement>()

/** While the customer types a new password, shows a box below the input that ticks off the requirements. */
export function attachRequirements(input: HTMLInputElement, changes: Partial<RequirementOptions>) {
  if (attached.has(input)) return
  attached.add(input)

  const options = { ...defaults, ...changes }
  let box: HTMLElement | undefined

  function hide() {
    const shown = box
    box = undefined
    if (shown) void fadeOut(shown, options.fadeTime).then(() => shown.remove())
  }

  function test() {
    const requirements = requirementsOf(input, options).filter(({ isListed }) => isListed)
    if (requirements.every(({ isMet }) => isMet(input.value))) {
      hide()
      return
    }
    // An input that was removed from the page has no position to show the box at.
    if (!input.isConnected) {
      hide()
      return
    }

    if (!box) {
      box = drawBox(requirements, options)
      document.body.append(box)
      placeBelow(box, input)
      void fadeIn(box, options.fadeTime)
    }
    for (const { id, isMet } of requirements) {
      box.querySelector(`.${id} > span`)?.classList.toggle('pr-ok', isMet(input.value))
    }
  }

  input.addEventListener('keyup', test)
  input.addEventListener('focus', test)
  input.addEventListener('blur', hide)
  if (document.activeElement === input) test()
}
