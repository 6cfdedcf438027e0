import { settings } from '@/core/settings'

/** A link at the end of an answer, to a path of the portal or to another website. */
interface AnswerLink {
  text: string
  address: string
}

export interface FaqAnswer {
  /** Paragraphs above the list. Those in `after` follow it. */
  before?: string[]
  list: string[]
  after?: string[]
  link?: AnswerLink
}

const keys = (stem: string, count: number) =>
  Array.from({ length: count }, (_, index) => `${stem}${index + 1}`)

/** The answers in the order of the questions. Texts are message keys. */
export const faqAnswers: FaqAnswer[] = [
  { list: ['a1'] },
  { list: ['a2'] },
  { list: keys('a3_step', 3) },
  { list: keys('a4_step', 4) },
  { list: keys('a5_step', 4) },
  { list: keys('a6_line', 4) },
  { list: keys('a7_line', 2) },
  { list: keys('a8_line', 2) },
  { list: ['a9'] },
  { list: ['a10'] },
  {
    before: ['a11_intro', 'a11_reasons'],
    list: keys('a11_reason', 3),
    after: ['a11_policy', 'a11_reviewTos'],
    link: { text: 'affiliate.termsOfService', address: '/affiliate/tos' },
  },
  {
    list: keys('a12_line', 3),
    link: { text: 'affiliate.faqPage.a12_clickHere', address: `${settings.publicSiteUrl}/reseller` },
  },
  {
    list: ['a13'],
    link: { text: 'affiliate.faqPage.a13_clickHere', address: '/affiliate/payment_setup' },
  },
]
