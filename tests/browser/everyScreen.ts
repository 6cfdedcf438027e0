import type { Page } from '@playwright/test'
import { runnerImport } from 'vite'
import { alias } from '../../alias'

/** The portal's addresses as its areas name them, without those that sign somebody in or out. */
async function patterns() {
  const { module } = await runnerImport<typeof import('../../src/core/router/routes')>(
    '/src/core/router/routes.ts',
    { resolve: { alias }, logLevel: 'silent' },
  )
  return module.routes
    .map(({ path }) => path)
    .filter(path => !/^\/(login|login_old|register|signup|sudo|logout|:)/.test(path))
}

interface Services {
  [module: string]: { id: string; links: string[] } | undefined
}

/** One service of each module, with the links that it offers. */
const findServices = (page: Page) =>
  page.evaluate(async () => {
    const ask = async (path: string): Promise<unknown> =>
      (
        await fetch(`/apiv2/${path}`, { headers: { sessionid: localStorage.getItem('sessionId') ?? '' } })
      ).json()
    const { results } = (await ask('search')) as { results: [module: string, ...values: unknown[]][] }
    const { tables } = (await ask('search')) as { tables: Record<string, { extra?: string[] }> }
    const services: Services = {}
    for (const [module, ...values] of results) {
      if (services[module]) continue
      const id = String(values[tables[module]?.extra?.length ?? 0])
      const { client_links = [] } = (await ask(`${module}/${id}`)) as { client_links?: { link: string }[] }
      services[module] = { id, links: client_links.map(({ link }) => link) }
    }
    return services
  })

interface Place {
  address: string
  /** The provider answers oddly where its own address holds this: a sub-screen needs its service. */
  part?: string
}

/** The addresses of a pattern: with what it asks for, and without what it may leave out. */
function placesOf(pattern: string, services: Services): Place[] {
  const service = services[pattern.split('/')[1] ?? '']
  const samples: Record<string, string> = { id: service?.id ?? '1', type: 'register' }
  const fill = (path: string) =>
    path.replace(
      /:(\w+)(?:\(([a-z_]+)[^)]*\)|\([^)]*\))?\??/g,
      (_, name: string, first?: string) => first ?? samples[name] ?? '1',
    )
  const full = fill(pattern)
  const short = fill(pattern.replace(/\/:\w+(\([^)]*\))?\?/g, ''))
  if (!service || !pattern.includes('/:id(')) return [...new Set([full, short])].map(address => ({ address }))
  const links = pattern.endsWith('/:link?') ? service.links.map(link => `${short}/${link}`) : [full]
  return [...links.map(address => ({ address, part: `/${service.id}/` })), { address: short }]
}

/** Goes to an address within the open page, and waits until nothing there is loading any more. */
export async function visit(page: Page, address: string) {
  // What an earlier screen has told would cover this one; its questions are answered with no, which may lead elsewhere.
  await page.evaluate(() =>
    document.querySelectorAll<HTMLElement>('dialog button:first-of-type').forEach(button => button.click()),
  )
  await page.evaluate(path => {
    document.body.dataset.calm = '0'
    history.pushState(history.state, '', path)
    dispatchEvent(new PopStateEvent('popstate', { state: history.state as unknown }))
  }, address)
  await page.waitForFunction(
    () => {
      const { dataset } = document.body
      const isLoading = document.querySelector('main .spinner-border, dialog .spinner-border')
      dataset.calm = isLoading ? '0' : String(Number(dataset.calm) + 1)
      return Number(dataset.calm) > 12
    },
    undefined,
    { polling: 'raf', timeout: 30_000 },
  )
}

/** Every screen of the customer that is signed in. */
export async function findPlaces(page: Page) {
  const services = await findServices(page)
  return (await patterns()).flatMap(pattern => placesOf(pattern, services))
}
