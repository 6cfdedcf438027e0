import { expect, it } from 'vitest'
import { findOptions } from './selectOption'

it.each([
  ['ger', ['Germany', 'Algeria', 'Niger']],
  ['turk', ['Türkiye']],
  [' COTE d', ['Côte d’Ivoire']],
  ['x', []],
])('finds "%s" without case and accents, and lists labels that begin with it first', (text, found) => {
  const labels = ['Algeria', 'Côte d’Ivoire', 'Germany', 'Niger', 'Türkiye']
  const options = labels.map(label => ({ value: label, label }))
  expect(findOptions(options, text).map(({ label }) => label)).toEqual(found)
})
