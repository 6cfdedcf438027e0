import { expect, it, vi } from 'vitest'
import { apiAddress } from './addresses'
import { apiClient } from './apiClient'
import { OutdatedAnswer } from './failures'
import { changing, changingOnce, newestLoad } from './newestLoad'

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
  await changing(() => Promise.resolve())
  answers[0]!('as it was')
  await expect.poll(() => answers.length).toBe(2)
  answers[1]!('as it is')
  expect(await loaded).toBe('as it is')
})

it('looks again at the end of a change that is under way', async () => {
  const { answers, ask } = questions()
  const change = changing(ask)
  const again = vi.fn()
  const loaded = newestLoad()(ask, again)
  answers[1]!('as it was')
  expect(await loaded).toBe('as it was')
  expect(again).not.toHaveBeenCalled()
  answers[0]!('changed')
  await change
  await expect.poll(() => again.mock.calls.length).toBe(1)
})

it('gives no request the answer of another one by its name, but for one that is always the same', async () => {
  const { answers, ask } = questions()
  const close = changing(ask, 'ticket 7')
  const reply = vi.fn(ask)
  await expect(changing(reply, 'ticket 7')).rejects.toEqual({})
  expect(reply).not.toHaveBeenCalled()
  const again = changingOnce(reply, 'ticket 7')
  answers[0]!('closed')
  expect(await Promise.all([close, again])).toEqual(['closed', 'closed'])
  void changing(reply, 'ticket 7')
  expect(reply).toHaveBeenCalledOnce()
})

it('sends a search once, though that is posted', async () => {
  let count = 0
  await newestLoad()(() => {
    count++
    return apiClient.search(apiAddress('domains', 'search', 'sample.example')).catch(() => undefined)
  })
  expect(count).toBe(1)
})
