import { existsSync } from 'node:fs'
import { build, preview } from 'vite'

// Serves a build with the fake provider beside it, for the browser tests; a build that is missing is made first.
const [outDir, port] = process.argv.slice(2)
const options = { mode: 'demo', logLevel: 'warn', build: { outDir } }
if (!existsSync(outDir)) await build(options)
await preview({ ...options, preview: { port: Number(port), strictPort: true } })
