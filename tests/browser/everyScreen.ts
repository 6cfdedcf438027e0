import type { Page } from '@playwright/test'
import { runnerImport } from 'vite'
import { alias } from '../../alias'

/** Returns the portal's route patterns, except the catch-all and those that sign in, up or out. */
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

/** Returns the first service of each module, with its links. */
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
  /** Only API addresses with this part get odd answers, because a sub-screen needs its service to load. */
  part?: string
}

/** Returns the addresses of a route pattern, with and without its optional parameters. */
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

/** Navigates without reloading the page, and waits until no spinner is left. */
export async function visit(page: Page, address: string) {
  // Close the dialogs of the previous screen, which would cover this one. Do so before navigating, because declining a
  // question may navigate, too.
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

/** Returns the addresses of all screens for the signed-in customer. */
export async function findPlaces(page: Page) {
  const services = await findServices(page)
  return (await patterns()).flatMap(pattern => placesOf(pattern, services))
}
