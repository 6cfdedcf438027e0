import { expect, it, vi } from 'vitest'
import { apiAddress } from './addresses'
import { apiClient } from './apiClient'
import { OutdatedAnswer } from './failures'
import { changing, changingOnce, newestLoad } from './newestLoad'

/** Returns a request, and the functions that answer its calls. */
function questions() {
  const answers: ((text: string) => void)[] = []
  return { answers, ask: () => new Promise<string>(resolve => answers.push(resolve)) }
}

it('rejects the stale answer of a load when a newer one has started', async () => {
  const load = newestLoad()
  const { answers, ask } = questions()
  const [first, second] = [load(ask), load(ask)]
  answers[1]!('new')
  expect(await second).toBe('new')
  answers[0]!('old')
  await expect(first).rejects.toThrow(OutdatedAnswer)
})

it('repeats a load if a change ends before the answer arrives', async () => {
  const { answers, ask } = questions()
  const loaded = newestLoad()(ask)
  await changing(() => Promise.resolve())
  answers[0]!('as it was')
  await expect.poll(() => answers.length).toBe(2)
  answers[1]!('as it is')
  expect(await loaded).toBe('as it is')
})

it('loads again after a change that was still running when the answer arrived', async () => {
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

it('rejects a second request with the same name, and shares the answer only with changingOnce', async () => {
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

it('does not count a search as a change, although it is a POST', async () => {
  let count = 0
  await newestLoad()(() => {
    count++
    return apiClient.search(apiAddress('domains', 'search', 'sample.example')).catch(() => undefined)
  })
  expect(count).toBe(1)
})
