import { watchEffect } from 'vue'
import { useSiteStore, type Breadcrumb } from '@/core/stores/siteStore'

interface Page {
  heading: string
  /** The document's title, where it is another text than the heading. */
  title?: string
  breadcrumbs: Breadcrumb[]
}

/** Sets heading, title and breadcrumbs of a screen, and again whenever a text or value in them changes. */
export function usePage(describe: () => Page) {
  const site = useSiteStore()
  watchEffect(() => {
    const { heading, title = heading, breadcrumbs } = describe()
    site.setPageHeading(heading)
    site.setTitle(title)
    site.setBreadcrums(breadcrumbs)
  })
}
