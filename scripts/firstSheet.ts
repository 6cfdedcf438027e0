import { transform } from 'lightningcss'
import type { Plugin } from 'vite'

const address = '/src/core/styles/layout.css'

/** Returns the stylesheet without the rules for classes that don't occur in the portal's scripts. */
function shorten(sheet: string, scripts: string[]) {
  const named = new Set(scripts.flatMap(code => code.match(/[\w-]+/g) ?? []))
  const classes = [...sheet.matchAll(/\.([a-z][\w-]*)/gi)].map(([, name = '']) => name)
  return transform({
    filename: address,
    code: Buffer.from(sheet),
    minify: true,
    unusedSymbols: classes.filter(name => !named.has(name)),
  }).code
}

/**
 * Makes the built page start with a quarter of the layout kit: only the styles that the portal's own screens use.
 * `useLayoutSheet` replaces them with the whole kit later.
 */
export function firstSheet(): Plugin {
  let first = ''
  return {
    name: 'first-sheet',
    apply: 'build',
    generateBundle(_, bundle) {
      const files = Object.values(bundle)
      const scripts = files.flatMap(file => (file.type === 'chunk' ? file.code : []))
      const whole = files.find(file => file.type === 'asset' && file.names.includes('layout.css'))
      if (whole?.type !== 'asset') throw new Error(`${address} is not part of the build`)
      const source = shorten(String(whole.source), scripts)
      first = this.getFileName(this.emitFile({ type: 'asset', name: 'first.css', source }))
    },
    transformIndexHtml: { order: 'post', handler: page => page.replace(address, `/${first}`) },
  }
}
