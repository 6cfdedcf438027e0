import { settings } from '@/core/settings'
import { loadScript } from '@/core/widgets/loadScript'

interface Turnstile {
  render: (container: HTMLElement, options: { sitekey: string; callback: () => void }) => string
  getResponse: (widget: string) => string | undefined
  reset: (widget: string) => void
  remove: (widget: string) => void
}

const page = window as Window & { turnstile?: Turnstile }
let loading: Promise<void> | undefined

/** Loads the script of the captcha service, unless the page already has it. Rejects if it fails to load. */
export async function loadTurnstile(): Promise<Turnstile> {
  if (!page.turnstile) {
    loading ??= loadScript(`${settings.turnstileScriptUrl}?render=explicit`)
    await loading.finally(() => {
      loading = undefined
    })
  }
  if (!page.turnstile) throw new Error('The captcha service is missing')
  return page.turnstile
}
