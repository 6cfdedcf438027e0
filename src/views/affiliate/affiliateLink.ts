import { maybe, must, type Read } from '@/core/api/readAs'
import { settings } from '@/core/settings'

/** What a tracking address is made of, beside the customer's id. */
interface AffiliateLink {
  /** The page of the public web site that it leads to; without one, or for any other, the home page. */
  page?: string
  /** The tracking keyword. */
  sid?: string
  /** An address of the customer's choice, in place of a page. */
  url?: string
}

/** The address by which a new client is known as referred by a customer. Its parts go in as they are. */
export function affiliateLink(id: number | string, { page = '', sid, url }: AffiliateLink = {}) {
  const hasPage = ['vps', 'webhosting'].includes(page)
  const query = hasPage ? [`id=${id}`] : []
  if (sid) query.push(`sid=${sid}`)
  if (url !== undefined) query.push(`url=${url}`)
  const address = `${settings.publicSiteUrl}/${hasPage ? page : `r/${id}`}`
  return query.length ? `${address}?${query.join('&')}` : address
}

export const affiliateBanner = {
  /** The name of the image's file. */
  image: must(''),
  width: maybe(0),
  height: maybe(0),
}
export type AffiliateBanner = Read<typeof affiliateBanner>

export const bannerAddress = (image: string) => `${settings.publicSiteUrl}/logos/${encodeURIComponent(image)}`

export const bannerText = `${settings.companyName} Web Hosting and VPS`

/** The markup of a banner with its link, for the customer's own web site. */
export const bannerCode = (link: string, image: string) =>
  `<a href="${link}"><img src="${bannerAddress(image)}" alt="${bannerText}"></a>`
