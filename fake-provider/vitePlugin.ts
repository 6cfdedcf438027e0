import type { IncomingMessage, Server } from 'node:http'
import { getRequestListener } from '@hono/node-server'
import { runnerImport, type Connect, type Plugin } from 'vite'
import { alias } from '../alias.ts'
import { isForPanel } from './isForPanel.ts'
import type { Provider } from './provider.ts'

interface Host {
  middlewares: Connect.Server
  httpServer: Server | null
  printUrls: () => void
  /** Missing in a preview, which doesn't watch files. */
  watcher?: { on: (event: 'all', changed: (event: string, file: string) => void) => void }
}

/** Whether a request is for the provider's API, its older pages or an address under /provider. */
const isForProvider = (request: IncomingMessage) =>
  /^\/provider\b/.test(request.url ?? '') || isForPanel(request)

async function load(before?: Provider) {
  const { module, dependencies } = await runnerImport<typeof import('./createProvider')>(
    '/fake-provider/createProvider.ts',
    { resolve: { alias } },
  )
  const provider = module.createProvider(before)
  const answer = getRequestListener(provider.fetch, { overrideGlobalObjects: false })
  return { provider, dependencies, answer }
}

async function serve(host: Host) {
  let running = await load()
  let isOutdated = false
  host.watcher?.on('all', (_event, file) => {
    isOutdated ||= file.includes('fake-provider') || running.dependencies.includes(file)
  })

  /** Loads the changed files for the next request. Customers stay signed in, but their records are reset. */
  async function reload() {
    isOutdated = false
    try {
      running = await load(running.provider)
    } catch (error) {
      console.error(error)
    }
  }
  let reloading = Promise.resolve()

  host.middlewares.use((request, response, next) => {
    if (!isForProvider(request)) {
      next()
      return
    }
    if (isOutdated) reloading = reload()
    void reloading.then(() => running.answer(request, response))
  })

  const printUrls = host.printUrls.bind(host)
  host.printUrls = () => {
    printUrls()
    const { customers } = running.provider
    console.log('\n  Sample sign-ins, all with the password', customers[0]?.password)
    for (const { login, shows } of customers) console.log(`    ${login.padEnd(22)} ${shows}`)
    console.log('\n  /provider makes the provider slow, failing or silent, or has it answer oddly.\n')
  }
}

/** Serves the fake provider on the portal's own origin, in development and in a preview of the built portal. */
export const fakeProvider = (): Plugin => ({
  name: 'fake-provider',
  configureServer: serve as Plugin['configureServer'],
  configurePreviewServer: serve as Plugin['configurePreviewServer'],
})
