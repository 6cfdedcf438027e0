import { maybe, must, type Read } from '@/core/api/readAs'
import { systemTemplates } from '@/core/services/serviceDetails'

/** The servers that are available now, and the operating systems for them. */
export const qsOffer = {
  currencySymbol: '',
  servers: must([{ id: must(0), name: '', ram: '', hdd: '', cores: '', cost: maybe(0) }]),
  templates: must(systemTemplates),
}
export type QsOffer = Read<typeof qsOffer>
export type FreeServer = QsOffer['servers'][number]

/** Returns the formatted price. It is empty if the price is unknown, and then the server can't be ordered. */
export const priceOf = ({ currencySymbol }: QsOffer, { cost }: FreeServer) =>
  cost === undefined ? '' : `${currencySymbol}${cost.toFixed(2)}`

export const newOrder = () => ({ template: '', hostname: '', password: '', server: 0, tos: false })
export type QsOrder = ReturnType<typeof newOrder>
