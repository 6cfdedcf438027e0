/** The browser may forbid site data, or have no room for more; then nothing outlives the page. */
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
    /** Removes what has such a name. */
    clear: (beginning = '') =>
      void attempt(storage =>
        Object.keys(storage)
          .filter(key => key.startsWith(beginning))
          .forEach(key => storage.removeItem(key)),
      ),
  }
}

/** What every tab knows, also tomorrow. Names that begin with "customer" are forgotten when he signs out. */
export const browserStorage = safeStorage(() => localStorage)

/** What one tab remembers of its customer, until he signs out. */
export const tabStorage = safeStorage(() => sessionStorage)
