import { watchEffect } from 'vue'
import { useSiteStore, type Breadcrumb } from '@/core/stores/siteStore'

interface Page {
  heading: string
  /** The document's title, where it is another text than the heading. */
  title?: string
  breadcrumbs: Breadcrumb[]
}

/**
 * Sets heading, title and breadcrumbs of a screen, and again whenever a text or value in them changes. A screen that
 * describes none leaves them to the one that it shows.
 */
export function usePage(describe: () => Page | undefined) {
  const site = useSiteStore()
  watchEffect(() => {
    const page = describe()
    if (!page) return
    const { heading, title = heading, breadcrumbs } = page
    site.setPageHeading(heading)
    site.setTitle(title)
    site.setBreadcrums(breadcrumbs)
  })
}
