import { expect, it } from 'vitest'
import { signInAs } from '#tests/openScreen'
import { provider } from '#tests/provider'
import { modules } from './modules'
import type { Endpoints } from './provider'

const areas = import.meta.glob<{ default?: Endpoints }>('./endpoints/*.ts', { eager: true })

async function statusOf(method: string | undefined, path: string, sessionid: string) {
  const body = method === 'GET' ? null : '{}'
  const request = new Request(`http://localhost/apiv2${path}`, { method, headers: { sessionid }, body })
  return (await provider.fetch(request)).status
}

it('responds with 404 in every module if the customer has no service with this id', async () => {
  const { id } = signInAs('kim')
  const patterns = Object.values(areas)
    .flatMap(area => Object.keys(area.default ?? {}))
    .filter(pattern => modules.some(({ path }) => pattern.includes(` /${path}/:id`)))
  expect(patterns.length).toBeGreaterThan(modules.length)

  const answers = patterns.map(async pattern => {
    const [method, path = ''] = pattern.split(' ')
    const address = path.replace(':id', '99999').replace(/:\w+/g, 'any')
    return [pattern, await statusOf(method, address, id)]
  })
  expect((await Promise.all(answers)).filter(([, status]) => status !== 404)).toEqual([])
})

it.each([
  ['starts an active server', '/vps/12/start', 200],
  ['refuses to start a pending server', '/vps/21/start', 409],
  ['cancels a pending server', '/vps/21/cancel', 200],
  ['refuses to cancel a server twice', '/vps/9/cancel', 409],
  ['still lists the invoices of a cancelled server', '/vps/9/invoices', 200],
])('%s', async (_, path, status) => {
  expect(await statusOf('GET', path, signInAs('kim').id)).toBe(status)
})
