import createPurifier from 'dompurify'

const purifier = createPurifier(window)

/** Relative addresses, http, https and mailto; DOMPurify itself lets `data:` through for images alone. */
const followable = /^(?:(?:https?|mailto):|[^a-z]|[a-z+.-]+(?:[^a-z+.\-:]|$))/i

purifier.addHook('afterSanitizeAttributes', element => {
  if (element.getAttribute('target')) element.setAttribute('rel', 'noopener noreferrer')
  if (element instanceof HTMLElement) element.style.removeProperty('position')
})

/** With these, what came from outside could look like the portal and ask for a password. */
const formTags = ['form', 'input', 'textarea', 'select', 'button']

/**
 * Markup from outside without what could act in the customer's name or pass for the portal: scripts, event handlers,
 * frames, odd addresses, forms, and what leaves its place on the page. What people wrote, and not the provider, has none
 * of the page's widgets either.
 */
export const safeMarkup = (markup: string, { isByPeople = false } = {}) =>
  purifier.sanitize(markup, {
    USE_PROFILES: { html: true },
    ALLOWED_URI_REGEXP: followable,
    ADD_ATTR: ['target'],
    ALLOW_DATA_ATTR: !isByPeople,
    FORBID_TAGS: ['style', ...formTags],
  })
