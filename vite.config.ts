import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vitest/config'
import { alias } from './alias.ts'
import { fakeProvider } from './fake-provider/vitePlugin.ts'

/** What the README asks of a deployment; the stand-ins are of the portal's own origin. */
const contentPolicy = [
  "default-src 'self'",
  "script-src 'self'",
  "style-src 'self' 'unsafe-inline'",
  "img-src 'self' https: data:",
  "connect-src 'self' http://localhost:*",
  "object-src 'none'",
  "base-uri 'self'",
  "frame-ancestors 'none'",
].join('; ')

/** What every page needs and what seldom changes: one file, kept by the browser across releases. */
const framework = /node_modules\/(@?vue|vue-router|vue-i18n|@intlify|pinia|@unhead|unhead|hookable)\//

export default defineConfig(({ mode }) => ({
  plugins: [vue(), ...(mode === 'demo' ? [fakeProvider()] : [])],
  resolve: { alias },
  define: {
    __VUE_I18N_LEGACY_API__: false,
    __VUE_I18N_FULL_INSTALL__: false,
    __INTLIFY_PROD_DEVTOOLS__: false,
  },
  preview: { headers: { 'Content-Security-Policy': contentPolicy } },
  build: {
    outDir: mode === 'demo' ? 'dist-demo' : 'dist',
    modulePreload: { polyfill: false },
    rolldownOptions: { output: { codeSplitting: { groups: [{ name: 'framework', test: framework }] } } },
  },
  test: {
    environment: 'jsdom',
    environmentOptions: { jsdom: { url: 'https://my.halvex.test/' } },
    include: ['{src,tests,fake-provider}/**/*.test.ts'],
    exclude: ['tests/browser/**'],
    setupFiles: 'tests/setup.ts',
    env: { VITE_TURNSTILE_SITE_KEY: 'demo' },
    testTimeout: 20_000,
    restoreMocks: true,
    unstubGlobals: true,
  },
}))
