import type { PiniaPluginContext, Store } from 'pinia'

const stores = new Set<Store>()

/** A Pinia plugin that registers every store for `resetStores`. */
export const rememberStores = ({ store }: PiniaPluginContext) => {
  stores.add(store)
}

/** Resets the state of every store that has been created so far. */
export const resetStores = () => stores.forEach(store => store.$reset())
