import createPurifier from 'dompurify'

const purifier = createPurifier(window)

/** Relative addresses, http, https and mailto; DOMPurify itself lets `data:` through for images alone. */
const followable = /^(?:(?:https?|mailto):|[^a-z]|[a-z+.-]+(?:[^a-z+.\-:]|$))/i

purifier.addHook('afterSanitizeAttributes', element => {
  if (element.getAttribute('target')) element.setAttribute('rel', 'noopener noreferrer')
})

/** Markup from outside without what could act in the customer's name: scripts, event handlers, frames, odd addresses. */
export const safeMarkup = (markup: string) =>
  purifier.sanitize(markup, {
    USE_PROFILES: { html: true },
    ALLOWED_URI_REGEXP: followable,
    ADD_ATTR: ['target'],
    FORBID_TAGS: ['style'],
  })
