/** A backup's own addresses; the server's view shows them with its list of backups. */
export const backupRoute = '/:link(backups)/:name/:task(delete|download)'
