import { execFileSync } from 'node:child_process'
import { accessSync, constants, existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']

/** Returns the path of a Chromium or Chrome in `PATH`, if there is one. */
export function onPath() {
  const files = (process.env.PATH ?? '')
    .split(delimiter)
    .flatMap(folder => names.map(name => join(folder, name)))
  return files.find(file => {
    try {
      accessSync(file, constants.X_OK)
      return true
    } catch {
      return false
    }
  })
}

const run = (command, ...args) => execFileSync(command, args, { stdio: 'inherit' })

/** Ways to install a browser, in this order: Debian's package, then Playwright's own download. */
const installers = [
  () => {
    const sudo = process.getuid?.() === 0 ? [] : ['sudo', '-n']
    for (const step of [['update'], ['install', '-y', '--no-install-recommends', 'chromium']]) {
      run(...sudo, 'apt-get', ...step)
    }
  },
  () => run('npx', 'playwright', 'install', 'chromium'),
]

async function downloaded() {
  const { chromium } = await import('@playwright/test')
  return existsSync(chromium.executablePath()) ? chromium.executablePath() : undefined
}

/** Returns the tests' browser: from `CHROMIUM_PATH`, `PATH` or Playwright's downloads. Installs one if necessary. */
export async function findChromium() {
  const found = async () => process.env.CHROMIUM_PATH || onPath() || (await downloaded())

  for (const install of installers) {
    const browser = await found()
    if (browser) return browser
    console.log('Installing Chromium …')
    try {
      install()
    } catch (error) {
      console.log(`That did not work: ${error.message}`)
    }
  }
  const browser = await found()
  if (!browser) throw new Error('The browser tests need Chromium. Install it, or name it in CHROMIUM_PATH.')
  return browser
}
