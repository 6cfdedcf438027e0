import { maybe, must, type Read } from '@/core/api/readAs'
import { settings } from '@/core/settings'

/** The optional parts of a tracking link. */
interface AffiliateLink {
  /** The landing page: `vps` or `webhosting`. Any other value leads to the home page. */
  page?: string
  /** The tracking keyword. */
  sid?: string
  /** A landing page of the customer's choice, instead of `page`. */
  url?: string
}

/** Returns the link that credits new clients to the customer who referred them. Its parts are not URL-encoded here. */
export function affiliateLink(id: number | string, { page = '', sid, url }: AffiliateLink = {}) {
  const hasPage = ['vps', 'webhosting'].includes(page)
  const query = hasPage ? [`id=${id}`] : []
  if (sid) query.push(`sid=${sid}`)
  if (url !== undefined) query.push(`url=${url}`)
  const address = `${settings.publicSiteUrl}/${hasPage ? page : `r/${id}`}`
  return query.length ? `${address}?${query.join('&')}` : address
}

export const affiliateBanner = {
  /** The file name. */
  image: must(''),
  width: maybe(0),
  height: maybe(0),
}
export type AffiliateBanner = Read<typeof affiliateBanner>

export const bannerAddress = (image: string) => `${settings.publicSiteUrl}/logos/${encodeURIComponent(image)}`

export const bannerText = `${settings.companyName} Web Hosting and VPS`

/** Returns the HTML of a linked banner, for the customer's own website. */
export const bannerCode = (link: string, image: string) =>
  `<a href="${link}"><img src="${bannerAddress(image)}" alt="${bannerText}"></a>`
