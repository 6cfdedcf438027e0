import { expect, it, vi } from 'vitest'
import { translator } from '@/core/messages/translator'
import { formatMoment } from './formatMoment'
import { relativeAge } from './relativeAge'

it.each([
  [-60, '0s ago'],
  [59, '59s ago'],
  [60, '1m ago'],
  [3599, '59m ago'],
  [3600, '1h ago'],
  [86_399, '23h ago'],
  [86_400, '1d ago'],
  [180_000, '2d ago'],
])('formats an age of %i seconds as "%s"', (age, words) => {
  vi.useFakeTimers({ now: 2_000_000_000_500 })
  expect(relativeAge(2_000_000_000 - age)).toBe(words)
  vi.useRealTimers()
})

it("uses the customer's language, with Latin digits", () => {
  translator.global.locale.value = 'de'
  expect(relativeAge(Date.now() / 1000 - 7300)).toBe('vor 2 Std.')
  translator.global.locale.value = 'mr'
  expect(formatMoment(1.8e9) + relativeAge(1.8e9)).not.toMatch(/[०-९]/)
  translator.global.locale.value = 'en'
})
