import { defineConfig, devices } from '@playwright/test'
import { port, remotePort } from './tests/browser/ports'

/** Whole journeys on the built portal, beside the fake provider. */
export default defineConfig({
  testDir: 'tests/browser',
  fullyParallel: true,
  forbidOnly: Boolean(process.env.CI),
  retries: process.env.CI ? 1 : 0,
  reporter: 'list',
  use: {
    baseURL: `http://localhost:${port}`,
    launchOptions: { executablePath: process.env.CHROMIUM_PATH },
    trace: 'retain-on-failure',
  },
  projects: [
    { name: 'wide', use: { ...devices['Desktop Chrome'] } },
    { name: 'phone', use: { ...devices['Pixel 7'] }, grep: /@phone/ },
  ],
  webServer: [
    {
      command: `npx vite preview --mode demo --port ${port} --strictPort --bypass-lock`,
      port,
      reuseExistingServer: !process.env.CI,
    },
    {
      command: `npx vite preview --mode demo --outDir dist-remote --port ${remotePort} --strictPort --bypass-lock`,
      port: remotePort,
      reuseExistingServer: !process.env.CI,
    },
  ],
})
