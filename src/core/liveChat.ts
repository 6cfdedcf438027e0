import { settings } from './settings'

const { liveChatUrl, liveChatPropertyId, liveChatGlobal } = settings

// Loads the hosted chat widget. It renders itself, and the portal never calls it.
if (liveChatUrl && liveChatPropertyId) {
  // The chat script reads two global variables that begin with its name.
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
