import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vitest/config'
import { alias } from './alias.ts'
import { fakeProvider } from './fake-provider/vitePlugin.ts'
import { firstSheet } from './scripts/firstSheet.ts'
import { iconFonts } from './scripts/iconFonts.ts'

/**
 * The policy from docs/deployment.md, plus `localhost` for the build whose API is on another port. The stand-ins for
 * third-party scripts need no entry, because they are served from the portal's own origin.
 */
const contentPolicy = [
  "default-src 'self'",
  "script-src 'self'",
  "style-src 'self' 'unsafe-inline'",
  "img-src 'self' https: data: http://localhost:*",
  "connect-src 'self' http://localhost:*",
  "object-src 'none'",
  "base-uri 'self'",
  "frame-ancestors 'none'",
].join('; ')

/** The oldest supported browsers, as listed in the README. */
const browsers = ['chrome111', 'edge111', 'firefox114', 'safari16.4', 'ios16.4']

/** Groups modules that are needed together into few chunks: the first page waits for one more request per chunk. */
const groups = [
  {
    // Rarely changes, so browsers keep it in their cache across releases.
    name: 'framework',
    test: /node_modules\/(@?vue|vue-router|vue-i18n|@intlify|pinia)\//,
  },
  { name: 'start', tags: ['$initial' as const] },
  {
    // The texts of the first page and of the dashboard: one chunk per language.
    name: (file: string) => `texts-${/locales.(\w+)/.exec(file)?.[1]}`,
    debugName: 'texts',
    test: /locales.\w+.(index|common|dashboard|login|validation)\./,
  },
  {
    // The first page is a form and needs only these widgets.
    name: 'forms',
    test: /core.widgets.(FormField|LoadFailure|SaveButton|useForm|usePage)\./,
  },
  {
    // Widgets that most screens share, except those that import a library of their own.
    name: 'widgets',
    test: /core.widgets.(?!LineChart|safeMarkup|searchSelect)/i,
    minShareCount: 5,
  },
]

export default defineConfig(({ mode }) => ({
  plugins: [vue(), firstSheet(), iconFonts(), ...(mode === 'demo' ? [fakeProvider()] : [])],
  resolve: { alias },
  define: {
    __VUE_I18N_LEGACY_API__: false,
    __VUE_I18N_FULL_INSTALL__: false,
    __INTLIFY_PROD_DEVTOOLS__: false,
  },
  preview: { headers: { 'Content-Security-Policy': contentPolicy } },
  build: {
    outDir: mode === 'demo' ? 'dist-demo' : 'dist',
    target: browsers,
    modulePreload: { polyfill: false },
    rolldownOptions: { output: { codeSplitting: { groups } } },
  },
  test: {
    environment: 'jsdom',
    environmentOptions: { jsdom: { url: 'https://my.halvex.test/' } },
    include: ['{src,tests,fake-provider}/**/*.test.ts'],
    exclude: ['tests/browser/**'],
    setupFiles: 'tests/setup.ts',
    env: { VITE_TURNSTILE_SITE_KEY: 'demo' },
    testTimeout: 120_000,
    restoreMocks: true,
    unstubGlobals: true,
  },
}))
