import type { Component } from 'vue'
import type { RouteRecordRaw } from 'vue-router'
import { serviceRoute } from '@/core/services/addresses'

/** A backup's own addresses; the server's view shows them with its list of backups. */
export const backupRoute = (
  module: string,
  view: () => Promise<Component>,
  i18n: string[],
): RouteRecordRaw => ({
  path: `${serviceRoute(module)}/:id/:link(backups)/:name/:task(delete|download)`,
  component: view,
  meta: { i18n },
})
