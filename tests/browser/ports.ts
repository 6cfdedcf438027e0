/** `port` serves the portal and its API. `remotePort` serves a portal that uses the same API from another origin. */
export const port = Number(process.env.PORTAL_PORT ?? 4173)
export const remotePort = port + 1
