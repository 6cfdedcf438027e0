import createPurifier from 'dompurify'
import { isActingAddress, isOwnAddress } from '@/core/router/ownAddresses'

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
const actingAttributes = ['background', 'poster', 'srcset', 'download', 'for']

/** Only what a function makes, such as `url()`, can be loaded, also by way of a variable. Colours are harmless. */
const mayLoad = (value: string) => !value || /(?<!rgba?|hsla?)\(/.test(value)

/** Nobody may act in the customer's name, neither by a link nor by a picture that his browser asks for by itself. */
peoplesPurifier.addHook('afterSanitizeAttributes', element => {
  if (isActingAddress(element.getAttribute('href') ?? '')) element.removeAttribute('href')
  if (isOwnAddress(element.getAttribute('src') ?? '')) element.removeAttribute('src')
  if (!(element instanceof HTMLElement)) return
  for (const name of [...element.style])
    if (mayLoad(element.style.getPropertyValue(name))) element.style.removeProperty(name)
})

/** With these, what came from outside could look like the portal and ask for a password. */
const formTags = ['form', 'input', 'textarea', 'select', 'button']

/**
 * Markup from outside without what could act in the customer's name or pass for the portal: scripts, event handlers,
 * frames, odd addresses, forms, and what leaves its place on the page. What people wrote, and not the provider, has none
 * of the page's widgets either, no links that act, and loads nothing from the hosts that know the customer.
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
