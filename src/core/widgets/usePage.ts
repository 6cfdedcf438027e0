import { watchEffect } from 'vue'
import { translator } from '@/core/messages/translator'
import { useSiteStore, type Breadcrumb } from '@/core/stores/siteStore'

interface Page {
  /** Empty for a screen that renders its own heading. There are no breadcrumbs then. */
  heading: string
  /** The document's title, if it differs from the heading. */
  title?: string
  /** The breadcrumbs after "Home": the parent pages and this page. By default only this page's heading. */
  breadcrumbs?: Breadcrumb[]
}

/** Sets the heading, title and breadcrumbs of a screen, and updates them when a text or value in them changes. */
export function usePage(describe: () => Page | undefined) {
  const site = useSiteStore()
  watchEffect(() => {
    const page = describe()
    if (!page) return
    const { heading, title = heading, breadcrumbs = [['', heading]] } = page
    const home: Breadcrumb = ['/home', translator.global.t('common.breadcrumb.home')]
    site.setPageHeading(heading)
    site.setTitle(title)
    site.setBreadcrums(heading ? [home, ...breadcrumbs] : [])
  })
}
