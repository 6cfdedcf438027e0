import { directionOf } from './locales'
import { currentLocale } from './translator'

/** A date for the middle of a text: after Arabic letters its day and its year would change places. */
export const isolated = (date: string) =>
  directionOf(currentLocale()) === 'rtl' ? `\u2068${date}\u2069` : date
