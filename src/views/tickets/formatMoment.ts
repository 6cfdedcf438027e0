import { currentLocale } from '@/core/messages/translator'

/** A moment that is given in seconds since 1970, in the customer's language and time zone. */
export const formatMoment = (seconds: number) =>
  new Date(seconds * 1000).toLocaleString(currentLocale(), {
    dateStyle: 'medium',
    timeStyle: 'short',
    // Like all other numbers of the portal, in every browser.
    numberingSystem: 'latn',
  })
