import { expect, it } from 'vitest'
import { isStrongPassword } from '@/core/widgets/passwordRequirements'
import { generatePassword } from './generatePassword'

it('generates strong passwords without characters that look alike', () => {
  for (let turn = 0; turn < 200; turn++) {
    const password = generatePassword()
    expect(password).toMatch(/^[^ilo01]{8}$/i)
    expect(isStrongPassword(password)).toBe(true)
  }
})

it.each([
  [6, 'd', /^[2-9]{6}$/],
  [2, 'luds', /^.{4}$/],
  [5, 'sxl', /^(?=.*[a-z])(?=.*[!@#$%*?])[a-z!@#$%*?]{5}$/],
])('generates a password for the length %i and the sets "%s"', (length, sets, expected) =>
  expect(generatePassword(length, sets)).toMatch(expected),
)

it('throws without a set', () => expect(() => generatePassword(8, 'x')).toThrow('No character sets selected'))
