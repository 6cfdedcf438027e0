import { currentLocale } from '@/core/messages/translator'

/** Formats a Unix timestamp (in seconds) in the customer's language and time zone. */
export const formatMoment = (seconds: number) =>
  new Date(seconds * 1000).toLocaleString(currentLocale(), {
    dateStyle: 'medium',
    timeStyle: 'short',
    // Latin digits, like the portal's other numbers. For some languages, browsers would use others.
    numberingSystem: 'latn',
  })
