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

/** Other ways to load something, and a way to press a switch of the page. */
const actingAttributes = ['background', 'poster', 'srcset', 'for']

/** What a style may change without loading anything. */
const harmlessStyle =
  /^(color|background-color|text-|font|width|height|padding|margin|border-(?!image)|vertical-align)/

/** Whether an address leads to the portal's own host, and there to what `matches`. */
function isOwn(address: string | null, matches: (path: string) => boolean = () => true) {
  const link = document.createElement('a')
  link.href = address ?? ''
  return address !== null && link.host === location.host && matches(link.pathname)
}

/** Nobody may lead others out of their account or into his own, nor ask the provider for something by a picture. */
peoplesPurifier.addHook('afterSanitizeAttributes', element => {
  if (isOwn(element.getAttribute('href'), changesSession)) element.removeAttribute('href')
  if (isOwn(element.getAttribute('src'))) element.removeAttribute('src')
  if (element instanceof HTMLElement)
    for (const name of [...element.style]) if (!harmlessStyle.test(name)) element.style.removeProperty(name)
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
    FORBID_ATTR: isByPeople ? actingAttributes : [],
  })
