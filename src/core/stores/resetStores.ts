import type { PiniaPluginContext, Store } from 'pinia'

const stores = new Set<Store>()

/** Remembers every store as it is created. */
export const rememberStores = ({ store }: PiniaPluginContext) => {
  stores.add(store)
}

/** Gives every store that was created so far a fresh state. */
export const resetStores = () => stores.forEach(store => store.$reset())
