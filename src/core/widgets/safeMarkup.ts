import createPurifier from 'dompurify'
import { isActingAddress, isOwnAddress } from '@/core/router/ownAddresses'

const purifier = createPurifier(window)
const peoplesPurifier = createPurifier(window)

/** Allows relative, http, https and mailto URLs. DOMPurify also allows `data:` URLs, but only for images and media. */
const followable = /^(?:(?:https?|mailto):|[^a-z]|[a-z+.-]+(?:[^a-z+.\-:]|$))/i

for (const each of [purifier, peoplesPurifier]) {
  each.addHook('afterSanitizeAttributes', element => {
    if (element.getAttribute('target')) element.setAttribute('rel', 'noopener noreferrer')
    if (element instanceof HTMLElement) element.style.removeProperty('position')
    // Screen readers read out the URL of an image that has no `alt`.
    if (element.tagName === 'IMG' && !element.hasAttribute('alt')) element.setAttribute('alt', '')
  })
}

/** Attributes that make the browser load something, and `for`, which lets a label activate a control of the page. */
const actingAttributes = ['background', 'poster', 'srcset', 'download', 'for']

/**
 * Whether a CSS value may load something. Functions such as `url()` and `var()` can, but not those for colours. The
 * value is empty if it comes from a shorthand property with `var()`.
 */
const mayLoad = (value: string) => !value || /(?<!rgba?|hsla?)\(/.test(value)

/**
 * Removes links, images and styles that could act in the customer's name: the browser sends the customer's cookies
 * with such requests, and it loads images without a click.
 */
peoplesPurifier.addHook('afterSanitizeAttributes', element => {
  if (isActingAddress(element.getAttribute('href') ?? '')) element.removeAttribute('href')
  if (isOwnAddress(element.getAttribute('src') ?? '')) element.removeAttribute('src')
  if (!(element instanceof HTMLElement)) return
  for (const name of [...element.style])
    if (mayLoad(element.style.getPropertyValue(name))) element.style.removeProperty(name)
})

/** With form elements, external markup could imitate the portal and ask for a password. */
const formTags = ['form', 'input', 'textarea', 'select', 'button']

/**
 * Sanitizes external markup, so that it can't act in the customer's name or imitate the portal. Removes scripts,
 * event handlers, frames, unusual URL schemes, forms and the CSS property `position`.
 *
 * `isByPeople` is for markup that was written by people and not by the provider. It also removes:
 * - `data-` attributes, which activate the portal's widgets.
 * - Links that take effect when they are opened, such as `/logout`.
 * - `src` attributes that load from a host that gets the customer's cookies.
 * - Other attributes and CSS values that may load something, from any host.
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
