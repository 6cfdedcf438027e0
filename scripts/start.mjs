import { ensurePackages } from './installed.mjs'

ensurePackages()

const { createServer } = await import('vite')
const hasDesktop = process.stdout.isTTY && (process.platform !== 'linux' || Boolean(process.env.DISPLAY))
const server = await createServer({ mode: 'demo', server: { open: hasDesktop } })
await server.listen()
server.printUrls()
