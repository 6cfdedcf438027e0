import { tabStorage } from '@/core/stores/browserStorage'
import type { CreditCardRecord } from '@/core/stores/accountRecord'

/** A card that takes the place of a removed one has other digits, or another date. */
const keyOf = (index: string, card?: CreditCardRecord) => `charged ${index} ${card?.cc} ${card?.cc_exp}`

/** Remembers that a card's check has charged the two amounts, until the customer signs out or removes the card. */
export const rememberCharge = (index: string, card?: CreditCardRecord) =>
  tabStorage.setItem(keyOf(index, card), '1')
export const forgetCharge = (index: string, card?: CreditCardRecord) =>
  tabStorage.removeItem(keyOf(index, card))
export const wasCharged = (index: string, card?: CreditCardRecord) =>
  tabStorage.getItem(keyOf(index, card)) !== null
