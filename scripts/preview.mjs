import { existsSync } from 'node:fs'
import { build, preview } from 'vite'

// Serves a build together with the fake provider, for the browser tests. Builds the portal first if necessary.
const [outDir, port] = process.argv.slice(2)
const options = { mode: 'demo', logLevel: 'warn', build: { outDir } }
if (!existsSync(outDir)) await build(options)
await preview({ ...options, preview: { port: Number(port), strictPort: true } })
