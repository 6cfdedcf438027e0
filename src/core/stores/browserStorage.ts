/** The browser may forbid site data, or have no room for more; then nothing outlives the page. */
function attempt<Result>(use: (storage: Storage) => Result): Result | null {
  try {
    return use(localStorage)
  } catch {
    return null
  }
}

export const readStored = (key: string) => attempt(storage => storage.getItem(key))

export function store(key: string, value: string) {
  attempt(storage => storage.setItem(key, value))
}

export function forget(...keys: string[]) {
  for (const key of keys) attempt(storage => storage.removeItem(key))
}
