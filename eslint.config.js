import { readdirSync } from 'node:fs'
import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'

const areas = readdirSync(new URL('src/views', import.meta.url))

/** Forbids imports between areas, and from the core to an area. Areas link to each other only through routes. */
const forbid = (files, group, message) => ({
  files: files.map(folder => `${folder}/**/*.{ts,vue}`),
  rules: { 'no-restricted-imports': ['error', { patterns: [{ group, message }] }] },
})

export default ts.config(
  { ignores: ['**/*.d.mts', 'dist', 'dist-demo', 'dist-remote', 'test-results', 'playwright-report'] },
  ...ts.configs.strictTypeChecked,
  ...vue.configs['flat/recommended'],
  {
    files: ['**/*.{ts,vue}'],
    languageOptions: {
      parserOptions: {
        parser: ts.parser,
        projectService: true,
        extraFileExtensions: ['.vue'],
        tsconfigRootDir: import.meta.dirname,
      },
    },
    rules: {
      '@typescript-eslint/restrict-template-expressions': ['error', { allowNumber: true }],
      '@typescript-eslint/no-confusing-void-expression': [
        'error',
        { ignoreArrowShorthand: true, ignoreVoidReturningFunctions: true },
      ],
      // Wrongly reports the type assertions that stores need for their empty lists and records.
      '@typescript-eslint/no-unnecessary-type-assertion': 'off',
      '@typescript-eslint/no-misused-promises': ['error', { checksVoidReturn: false }],
      '@typescript-eslint/no-floating-promises': ['error', { ignoreIIFE: true }],
      '@typescript-eslint/no-unnecessary-type-parameters': 'off',
      'vue/multi-word-component-names': 'off',
      'vue/require-default-prop': 'off',
      'vue/no-v-html': 'error',
      'vue/block-lang': ['error', { script: { lang: 'ts' } }],
      'vue/component-api-style': 'error',
      // Prettier formats the markup.
      'vue/max-attributes-per-line': 'off',
      'vue/singleline-html-element-content-newline': 'off',
      'vue/multiline-html-element-content-newline': 'off',
      'vue/html-self-closing': 'off',
      'vue/html-indent': 'off',
      'vue/html-closing-bracket-newline': 'off',
      'vue/first-attribute-linebreak': 'off',
    },
  },
  {
    // ESLint doesn't know the types of imported components. The type check (vue-tsc) covers them.
    files: ['**/*.vue'],
    rules: Object.fromEntries(
      ['argument', 'assignment', 'call', 'member-access', 'return'].map(use => [
        `@typescript-eslint/no-unsafe-${use}`,
        'off',
      ]),
    ),
  },
  { files: ['**/*.{js,mjs}'], ...ts.configs.disableTypeChecked },
  forbid(
    ['src/core'],
    ['@/views/*', '**/views/*', '#fake-provider/*', '#tests/*'],
    'The core knows no area.',
  ),
  ...areas.map(area =>
    forbid(
      [`src/views/${area}`],
      [
        '@/views/*',
        '../*/*',
        '#fake-provider/*',
        ...areas.filter(other => other !== area).map(other => `../${other}`),
      ],
      'An area imports its own files and the core; areas meet through routes.',
    ),
  ),
  // Tests are in the same folder as the code that they test, and may import the fake provider.
  {
    files: ['**/*.test.ts'],
    rules: { 'no-restricted-imports': 'off', '@typescript-eslint/no-non-null-assertion': 'off' },
  },
)
