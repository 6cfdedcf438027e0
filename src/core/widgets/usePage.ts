import { watchEffect } from 'vue'
import { translator } from '@/core/messages/translator'
import { useSiteStore, type Breadcrumb } from '@/core/stores/siteStore'

interface Page {
  heading: string
  /** The document's title, where it is another text than the heading. */
  title?: string
  /** What follows "Home": the pages above this one, and this one. Without them, the heading alone. */
  breadcrumbs?: Breadcrumb[]
}

/** Sets heading, title and breadcrumbs of a screen, and again whenever a text or value in them changes. */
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
