import type { IncomingMessage, Server } from 'node:http'
import { getRequestListener } from '@hono/node-server'
import { runnerImport, type Connect, type Plugin } from 'vite'
import { alias } from '../alias.ts'

interface Host {
  middlewares: Connect.Server
  httpServer: Server | null
  printUrls: () => void
}

/** Addresses that the panel shares with the portal's pages: what opens one wants the page, what posts the panel. */
const isForPanel = ({ url = '', method, headers }: IncomingMessage) =>
  method === 'POST' ||
  (/^\/\w+\/[^/]+\/(welcome_email|reset_password)$/.test(url) && !headers.accept?.includes('text/html'))

/** On the portal's own origin the provider has its API, its pages and the addresses below /provider. */
const isForProvider = (request: IncomingMessage) =>
  /^\/(apiv2|provider|[\w/]+\.php)\b/.test(request.url ?? '') || isForPanel(request)

async function serve(host: Host) {
  const { module } = await runnerImport<typeof import('./createProvider')>(
    '/fake-provider/createProvider.ts',
    {
      resolve: { alias },
    },
  )
  const provider = module.createProvider()
  const listener = getRequestListener(provider.fetch, { overrideGlobalObjects: false })
  host.middlewares.use((request, response, next) => {
    if (isForProvider(request)) void listener(request, response)
    else next()
  })

  const printUrls = host.printUrls.bind(host)
  host.printUrls = () => {
    printUrls()
    console.log('\n  Sample sign-ins, all with the password', provider.customers[0]?.password)
    for (const { login, shows } of provider.customers) console.log(`    ${login.padEnd(22)} ${shows}`)
    console.log('\n  /provider makes the provider slow, failing or silent.\n')
  }
}

/** Serves the fake provider beside the portal, in development and in a preview of the built portal. */
export const fakeProvider = (): Plugin => ({
  name: 'fake-provider',
  configureServer: serve as Plugin['configureServer'],
  configurePreviewServer: serve as Plugin['configurePreviewServer'],
})
