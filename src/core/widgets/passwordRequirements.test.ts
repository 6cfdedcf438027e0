import userEvent from '@testing-library/user-event'
import { expect, it } from 'vitest'
import { dom } from './dom'

const draw = (markup: string) => {
  document.body.innerHTML = markup
  const selection = dom.select('.pr-password').passwordRequirements({ fadeTime: 0, numCharacters: 12 })
  return selection.elements as HTMLInputElement[]
}
const ticked = () =>
  [...document.querySelectorAll('#pr-box .pr-ok')].map(({ parentElement }) => parentElement?.className)

it('ticks off the requirements and hides the box when all are met', async () => {
  const [password, repeated] = draw('<form><input class="pr-password"><input class="pr-password"></form>')
  await userEvent.click(password!)
  expect(ticked()).toEqual(['pr-matchPassUI'])
  expect(document.querySelector('#pr-box p')?.textContent).toContain('12 characters')
  await userEvent.type(password!, 'Abcdefg1 -')
  expect(ticked()).toEqual(['pr-useLowercase', 'pr-useUppercase', 'pr-useNumbers'])
  expect(document.querySelector('#pr-box code')?.textContent).toBe('! , % & @ # $ ^ * ? _ ~')
  await userEvent.type(password!, '!x')
  await userEvent.type(repeated!, 'Abcdefg1 -!x')
  expect(document.querySelector('#pr-box')).toBeNull()
})

it('lists no comparison for a single password input and hides the box on blur', async () => {
  const [password] = draw('<form><input class="pr-password"></form>')
  await userEvent.type(password!, 'a')
  expect(document.querySelectorAll('#pr-box li')).toHaveLength(5)
  await userEvent.tab()
  await Promise.resolve()
  expect(document.querySelector('#pr-box')).toBeNull()
})
