import { defineStore } from 'pinia'
import { apiAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { logFailure } from '@/core/api/failures'
import { settings } from '@/core/settings'
import { builtInModules, type ModuleSettings } from './moduleSettings'

/** A route's path and its label; an empty path is no link. */
export type Breadcrumb = [path: string, label: string]

interface SiteInfo {
  modules: Record<string, ModuleSettings>
  services: Record<string, unknown>
  serviceTypes: Record<string, unknown>
  serviceCategories: Record<string, unknown>
}

/** What the shell shows around a screen, and what the portal knows of its service modules. */
export const useSiteStore = defineStore('site', {
  state: () => ({
    breadcrums: [] as Breadcrumb[],
    page_heading: '',
    title: '',
    sidemenu: '',
    modules: builtInModules(),
    services: {} as SiteInfo['services'],
    serviceTypes: {} as SiteInfo['serviceTypes'],
    serviceCategories: {} as SiteInfo['serviceCategories'],
  }),
  actions: {
    getBaseUrl: () => settings.apiBaseUrl,
    getSettings(module: string): ModuleSettings | undefined {
      return this.modules[module]
    },
    async checkInfoLoaded() {
      if (Object.keys(this.modules).length === 0) await this.loadInfo()
    },
    async loadInfo() {
      try {
        const { modules, services, serviceTypes, serviceCategories } = await apiClient.get<SiteInfo>(
          apiAddress('info'),
        )
        this.$patch(state => Object.assign(state, { modules, services, serviceTypes, serviceCategories }))
        console.info('info success')
      } catch (failure) {
        logFailure('info failed', failure)
      }
    },
    setBreadcrums(breadcrumbs: Breadcrumb[]) {
      this.breadcrums = breadcrumbs
    },
    addBreadcrum(path: string, label: string) {
      this.breadcrums.push([path, label])
    },
    setPageHeading(heading: string) {
      this.page_heading = heading
    },
    /** The document's title follows it. */
    setTitle(title: string) {
      this.title = title
    },
    setSideMenu(mode: string) {
      this.sidemenu = mode
    },
  },
})
