import { spawnSync } from 'node:child_process'
import { findChromium } from './chromium.mjs'
import { ensurePackages } from './installed.mjs'

ensurePackages()
const port = process.env.PORTAL_PORT ?? '4173'
const env = { ...process.env, CHROMIUM_PATH: await findChromium() }

const checks = [
  ['Lint', 'eslint', '.'],
  ['Format', 'prettier', '--check', '.', '--log-level=warn'],
  ['Types', 'vue-tsc', '--noEmit'],
  ['Unit tests', 'vitest', 'run'],
  ['Production build', 'vite', 'build', '--mode', 'demo', '--logLevel=warn'],
  [
    'Build with the API on another origin',
    'vite',
    'build',
    '--mode',
    'demo',
    '--outDir',
    'dist-remote',
    '--logLevel=warn',
  ],
  ['Browser tests', 'playwright', 'test'],
]

for (const [name, command, ...args] of checks) {
  console.log(`\n── ${name}`)
  const remote = args.includes('dist-remote') && { VITE_API_BASE_URL: `http://localhost:${port}/apiv2` }
  const { status } = spawnSync('npx', ['--no-install', command, ...args], {
    env: { ...env, ...remote },
    stdio: 'inherit',
  })
  if (status !== 0) {
    console.error(`\n${name} failed.`)
    process.exit(status ?? 1)
  }
}
