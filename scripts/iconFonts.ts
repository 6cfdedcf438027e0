import subsetFont from 'subset-font'
import type { Plugin } from 'vite'

/** Icons that the provider's links and payment methods are likely to use, besides those in the portal's own code. */
const usual = `play stop pause eject rotate rotate-right rotate-left arrows-rotate power-off compact-disc hard-drive terminal
  display network-wired microchip memory database shield fire wrench screwdriver-wrench chart-line chart-area chart-bar
  chart-pie clone upload cloud-arrow-up cloud-arrow-down life-ring circle-question users user-shield fingerprint
  building-columns money-check bitcoin stripe apple-pay google-pay cc-visa cc-mastercard cc-amex cc-paypal`

/** Returns the icon fonts' characters for a set of icon names. */
function iconsOf(styles: string, names: Set<string>) {
  const rules = [...styles.matchAll(/([^{}]+)\{--fa:"\\?(.)"/gu)]
  const isNamed = (classes = '') => classes.match(/\bfa-[\w-]+/g)?.some(name => names.has(name))
  return [...new Set(rules.flatMap(([, classes, icon = '']) => (isNamed(classes) ? icon : [])))]
}

/**
 * Adds a small copy of each icon font to the built page, with only the icons that the portal is likely to show. The
 * browser loads a whole font only if the provider names another icon.
 */
export function iconFonts(): Plugin {
  let likely = usual.split(/\s+/)
  let faces = ''
  return {
    name: 'icon-fonts',
    apply: 'build',
    configResolved({ env }) {
      // The sign-in screen has a button for each identity provider, with the icon of the same name.
      const providers = String(env.VITE_OAUTH_PROVIDERS).toLowerCase().split(',')
      likely = [...likely, ...providers].map(name => `fa-${name}`)
    },
    async generateBundle(_, bundle) {
      const files = Object.values(bundle)
      const named = files.flatMap(file => (file.type === 'chunk' && file.code.match(/\bfa-[\w-]+/g)) || [])
      const styles = files
        .flatMap(file => (file.type === 'asset' && file.fileName.endsWith('.css') ? String(file.source) : []))
        .join('')
      const icons = iconsOf(styles, new Set([...likely, ...named]))
      const range = icons.map(icon => `U+${icon.codePointAt(0)?.toString(16)}`).join()

      for (const [face, address = ''] of styles.matchAll(/@font-face\{[^}]*url\(\/([^)]+)\)[^}]*/g)) {
        const font = bundle[address]
        if (font?.type !== 'asset') throw new Error(`${address} is not part of the build`)
        const source = await subsetFont(Buffer.from(font.source), icons.join(''), { targetFormat: 'woff2' })
        const file = this.emitFile({ type: 'asset', name: 'icons.woff2', source })
        faces += `${face.replace(address, this.getFileName(file))};unicode-range:${range}}`
      }
    },
    // Must follow the stylesheet with the whole fonts: if two fonts have a character, the browser uses the last one.
    transformIndexHtml: () => [{ tag: 'style', children: faces, injectTo: 'head' }],
  }
}
