import { afterEach, expect, it, vi } from 'vitest'
import { effectScope, watch } from 'vue'
import { exampleDomainNames } from './exampleDomainNames'
import { useTypedExamples } from './useTypedExamples'

afterEach(() => vi.useRealTimers())

it('stops the animation within five seconds, and shows every example over several visits', () => {
  vi.useFakeTimers()
  const seen = new Set<string>()
  for (let visit = 0; visit < exampleDomainNames.length; visit++) {
    effectScope().run(() =>
      watch(useTypedExamples(exampleDomainNames), name => seen.add(name), { flush: 'sync' }),
    )
    vi.advanceTimersByTime(5000)
    expect(vi.getTimerCount()).toBe(0)
  }
  expect([...seen]).toEqual(expect.arrayContaining(exampleDomainNames))
})
