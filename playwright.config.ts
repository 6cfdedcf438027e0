import { defineConfig, devices } from '@playwright/test'
import { onPath } from './scripts/chromium.mjs'
import { port, remotePort } from './tests/browser/ports'

/** Runs whole customer journeys in a real browser, on the built portal and the fake provider. */
export default defineConfig({
  testDir: 'tests/browser',
  fullyParallel: true,
  forbidOnly: Boolean(process.env.CI),
  retries: process.env.CI ? 1 : 0,
  reporter: 'list',
  // Generous limits for a busy machine. On an idle machine, no test needs this long.
  timeout: 120_000,
  expect: { timeout: 30_000 },
  use: {
    baseURL: `http://localhost:${port}`,
    launchOptions: { executablePath: process.env.CHROMIUM_PATH ?? onPath() },
    trace: 'retain-on-failure',
  },
  projects: [
    { name: 'wide', use: { ...devices['Desktop Chrome'] } },
    { name: 'phone', use: { ...devices['Pixel 7'] }, grep: /@phone/ },
  ],
  webServer: [
    {
      command: `node scripts/preview.mjs dist-demo ${port}`,
      port,
      reuseExistingServer: !process.env.CI,
    },
    {
      command: `node scripts/preview.mjs dist-remote ${remotePort}`,
      env: { VITE_API_BASE_URL: `http://localhost:${port}/apiv2` },
      port: remotePort,
      reuseExistingServer: !process.env.CI,
    },
  ],
})
