import { tabStorage } from '@/core/stores/browserStorage'
import type { CreditCardRecord } from '@/core/stores/accountRecord'

/** Includes digits and expiry date, because a new card can get the index of a removed one. */
const keyOf = (index: string, card?: CreditCardRecord) => `charged ${index} ${card?.cc} ${card?.cc_exp}`

/** Remembers that the two verification amounts were charged, until the customer signs out or removes the card. */
export const rememberCharge = (index: string, card?: CreditCardRecord) =>
  tabStorage.setItem(keyOf(index, card), '1')
export const forgetCharge = (index: string, card?: CreditCardRecord) =>
  tabStorage.removeItem(keyOf(index, card))
export const wasCharged = (index: string, card?: CreditCardRecord) =>
  tabStorage.getItem(keyOf(index, card)) !== null
