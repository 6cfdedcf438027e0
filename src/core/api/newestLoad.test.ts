import { expect, it } from 'vitest'
import { apiAddress } from './addresses'
import { apiClient } from './apiClient'
import { OutdatedAnswer } from './failures'
import { newestLoad, noteChange } from './newestLoad'

/** A request that is answered when the test says so. */
function questions() {
  const answers: ((text: string) => void)[] = []
  return { answers, ask: () => new Promise<string>(resolve => answers.push(resolve)) }
}

it('drops the answer of a load that a newer one has overtaken', async () => {
  const load = newestLoad()
  const { answers, ask } = questions()
  const [first, second] = [load(ask), load(ask)]
  answers[1]!('new')
  expect(await second).toBe('new')
  answers[0]!('old')
  await expect(first).rejects.toThrow(OutdatedAnswer)
})

it('asks again for what was asked before a change', async () => {
  const { answers, ask } = questions()
  const loaded = newestLoad()(ask)
  noteChange()
  answers[0]!('as it was')
  await expect.poll(() => answers.length).toBe(2)
  answers[1]!('as it is')
  expect(await loaded).toBe('as it is')
})

it('sends a search once, though that is posted', async () => {
  let count = 0
  await newestLoad()(() => {
    count++
    return apiClient.post(apiAddress('domains', 'search', 'sample.example')).catch(() => undefined)
  })
  expect(count).toBe(1)
})
