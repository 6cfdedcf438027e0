/** The routes that delete or download a backup. They open the server's list of backups, which runs the task. */
export const backupRoute = '/:link(backups)/:name/:task(delete|download)'
