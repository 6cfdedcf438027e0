import { execFileSync } from 'node:child_process'
import { existsSync, statSync } from 'node:fs'

const root = new URL('..', import.meta.url)
const changed = file => statSync(new URL(file, root)).mtimeMs

/** Runs `npm ci` if packages are missing or the lock file has changed since they were installed. */
export function ensurePackages() {
  const installed = 'node_modules/.package-lock.json'
  if (existsSync(new URL(installed, root)) && changed(installed) >= changed('package-lock.json')) return

  console.log('Installing packages …')
  execFileSync('npm', ['ci', '--include=dev', '--no-audit', '--no-fund', '--loglevel=error'], {
    cwd: root,
    stdio: 'inherit',
    shell: process.platform === 'win32',
  })
}
