import createPurifier from 'dompurify'
import { changesSession } from '@/core/router/publicPaths'

const purifier = createPurifier(window)
const peoplesPurifier = createPurifier(window)

/** Relative addresses, http, https and mailto; DOMPurify itself lets `data:` through for images alone. */
const followable = /^(?:(?:https?|mailto):|[^a-z]|[a-z+.-]+(?:[^a-z+.\-:]|$))/i

for (const each of [purifier, peoplesPurifier]) {
  each.addHook('afterSanitizeAttributes', element => {
    if (element.getAttribute('target')) element.setAttribute('rel', 'noopener noreferrer')
    if (element instanceof HTMLElement) element.style.removeProperty('position')
    // A picture without a description would be read out by its address.
    if (element.tagName === 'IMG' && !element.hasAttribute('alt')) element.setAttribute('alt', '')
  })
}

/** Nobody may lead others out of their account, or into his own. */
peoplesPurifier.addHook('afterSanitizeAttributes', element => {
  const link = document.createElement('a')
  link.href = element.getAttribute('href') ?? ''
  if (link.host === location.host && changesSession(link.pathname)) element.removeAttribute('href')
})

/** With these, what came from outside could look like the portal and ask for a password. */
const formTags = ['form', 'input', 'textarea', 'select', 'button']

/**
 * Markup from outside without what could act in the customer's name or pass for the portal: scripts, event handlers,
 * frames, odd addresses, forms, and what leaves its place on the page. What people wrote, and not the provider, has none
 * of the page's widgets either, and no links that sign in or out.
 */
export const safeMarkup = (markup: string, { isByPeople = false } = {}) =>
  (isByPeople ? peoplesPurifier : purifier).sanitize(markup, {
    USE_PROFILES: { html: true },
    ALLOWED_URI_REGEXP: followable,
    ADD_ATTR: ['target'],
    ALLOW_DATA_ATTR: !isByPeople,
    FORBID_TAGS: ['style', ...formTags],
  })
