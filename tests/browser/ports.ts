/** The built portal, and beside it one whose API is on the first one's origin. */
export const port = Number(process.env.PORTAL_PORT ?? 4173)
export const remotePort = port + 1
