/** Wraps a storage so that it never throws. If the browser blocks site data or has no space left, nothing is stored. */
function safeStorage(open: () => Storage) {
  function attempt<Result>(use: (storage: Storage) => Result): Result | null {
    try {
      return use(open())
    } catch {
      return null
    }
  }

  return {
    getItem: (key: string) => attempt(storage => storage.getItem(key)),
    setItem: (key: string, value: string) => void attempt(storage => storage.setItem(key, value)),
    removeItem: (key: string) => void attempt(storage => storage.removeItem(key)),
    /** Removes all items, or those whose keys begin with the given text. */
    clear: (beginning = '') =>
      void attempt(storage =>
        Object.keys(storage)
          .filter(key => key.startsWith(beginning))
          .forEach(key => storage.removeItem(key)),
      ),
  }
}

/** Shared by all tabs, and kept when the browser closes. Keys that begin with "customer" are removed at sign-out. */
export const browserStorage = safeStorage(() => localStorage)

/** Belongs to one tab, and is cleared at sign-out. */
export const tabStorage = safeStorage(() => sessionStorage)
