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
    clear: () => void attempt(storage => storage.clear()),
  }
}

/** What every tab knows, also tomorrow. */
export const browserStorage = safeStorage(() => localStorage)

/** What one tab remembers of its customer, until he signs out. */
export const tabStorage = safeStorage(() => sessionStorage)
