const publicPaths = ['/login', '/login_old', '/register', '/signup', '/sudo', '/logout']

/** Whether everybody may open an address. Its screen stands alone, whatever session the browser still holds. */
export const isPublic = (path: string) =>
  // The router minds no capitals either.
  publicPaths.includes(`/${path.split('/')[1] ?? ''}`.toLowerCase())

/** Whether an address signs its visitor out, or in as somebody else. */
export const changesSession = (path: string) => /^\/(logout|sudo)(\/|$)/i.test(path)
