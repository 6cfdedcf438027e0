import { expect, it } from 'vitest'
import { signInAs } from '#tests/openScreen'
import { provider } from '#tests/provider'
import { modules } from './modules'
import type { Endpoints } from './provider'

const areas = import.meta.glob<{ default?: Endpoints }>('./endpoints/*.ts', { eager: true })

it('no module answers for a service that the customer does not have', async () => {
  const { id: sessionid } = signInAs('kim')
  const patterns = Object.values(areas)
    .flatMap(area => Object.keys(area.default ?? {}))
    .filter(pattern => modules.some(({ path }) => pattern.includes(` /${path}/:id`)))
  expect(patterns.length).toBeGreaterThan(modules.length)

  const statuses = patterns.map(async pattern => {
    const [method, path = ''] = pattern.split(' ')
    const address = `http://localhost/apiv2${path.replace(':id', '99999').replace(/:\w+/g, 'any')}`
    const body = method === 'GET' ? null : '{}'
    const { status } = await provider.fetch(new Request(address, { method, headers: { sessionid }, body }))
    return [pattern, status]
  })
  expect((await Promise.all(statuses)).filter(([, status]) => status !== 404)).toEqual([])
})
