const publicPaths = ['/login', '/login_old', '/register', '/signup', '/sudo', '/logout']

/** Whether an address can be opened without signing in. Its screen never has the page shell around it. */
export const isPublic = (path: string) =>
  // Ignore case, as the router does.
  publicPaths.includes(`/${path.split('/')[1] ?? ''}`.toLowerCase())

/** Whether an address is for signing out, or for signing in as somebody else. */
export const changesSession = (path: string) => /^\/(logout|sudo)(\/|$)/i.test(path)
