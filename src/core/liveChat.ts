import { settings } from './settings'

const { liveChatUrl, liveChatPropertyId, liveChatGlobal } = settings

/** The hosted chat widget draws itself; the portal never talks to it. */
if (liveChatUrl && liveChatPropertyId) {
  // The provider's script reads two globals that begin with its own name.
  const page = globalThis as unknown as Record<string, unknown>
  page[`${liveChatGlobal}_API`] ??= {}
  page[`${liveChatGlobal}_LoadStart`] = new Date()

  const script = document.createElement('script')
  Object.assign(script, {
    async: true,
    src: `${liveChatUrl}/${liveChatPropertyId}/default`,
    charset: 'UTF-8',
  })
  script.setAttribute('crossorigin', '*')
  document.querySelector('script')?.before(script)
}
