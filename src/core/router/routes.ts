import type { RouteRecordRaw } from 'vue-router'

declare module 'vue-router' {
  interface RouteMeta {
    /** The message namespaces of the screen's texts. */
    i18n?: string[]
  }
}

const areas = import.meta.glob<RouteRecordRaw[]>('../../views/*/routes.ts', {
  eager: true,
  import: 'default',
})

export const routes: RouteRecordRaw[] = [
  ...Object.values(areas).flat(),
  { path: '/:unknown(.*)*', component: () => import('./NotFound.vue') },
]
