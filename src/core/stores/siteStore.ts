import { defineStore } from 'pinia'
import { apiAddress } from '@/core/api/addresses'
import { apiClient } from '@/core/api/apiClient'
import { logFailure } from '@/core/api/failures'
import { anything, must, readAs, tableOf } from '@/core/api/readAs'
import { settings } from '@/core/settings'
import { builtInModules, moduleSettings, type ModuleSettings } from './moduleSettings'

/** A route's path and its label. With an empty path, the label isn't a link. */
export type Breadcrumb = [path: string, label: string]

/** Records that no screen reads. */
const records = tableOf(anything)
const siteInfo = {
  modules: must(tableOf(moduleSettings)),
  services: records,
  serviceTypes: records,
  serviceCategories: records,
}

/** What the page shell shows around a screen, and the settings of the service modules. */
export const useSiteStore = defineStore('site', {
  state: () => ({
    breadcrums: [] as Breadcrumb[],
    page_heading: '',
    title: '',
    sidemenu: '',
    modules: builtInModules(),
    services: readAs(records, {}),
    serviceTypes: readAs(records, {}),
    serviceCategories: readAs(records, {}),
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
        const info = await apiClient.get(apiAddress('info'), siteInfo)
        this.$patch(state => Object.assign(state, info))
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
    /** Also changes the document's title (see `documentHead`). */
    setTitle(title: string) {
      this.title = title
    },
    setSideMenu(mode: string) {
      this.sidemenu = mode
    },
  },
})
