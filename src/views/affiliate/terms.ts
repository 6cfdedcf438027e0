import { settings } from '@/core/settings'

const { companyName, affiliateCommission, supportEmail } = settings

interface Section {
  heading: string
  rules: string[]
}

/** The terms of the affiliate programme, which are not translated. */
export const terms: Section[] = [
  {
    heading: 'Who can take part',
    rules: [
      `Every customer of ${companyName} whose account is active can recommend us and earn a commission. Taking part costs nothing.`,
      'By sharing your affiliate links, banners or coupon you accept these terms.',
    ],
  },
  {
    heading: 'What we pay',
    rules: [
      `We pay a flat commission of $${affiliateCommission} for each sale to a new client who came by one of your links or used your coupon.`,
      'A new client counts once, however many services he orders. Renewals and upgrades earn no further commission.',
    ],
  },
  {
    heading: 'When we pay',
    rules: [
      'A sale is listed as "Default" at first. After 90 days it moves to "Pending", provided that the client is still with us and has paid his invoices.',
      'We verify pending sales and pay them within the first 7 days of the month.',
      'You choose whether we send the money to your PayPal account or keep it as prepaid funds for your own invoices. Until you have chosen, we keep it for you.',
    ],
  },
  {
    heading: 'What is not allowed',
    rules: [
      'Self-referrals: you earn nothing for accounts that you open or pay for yourself, under whatever name.',
      'Referring your family members, or clients whose services you run for them.',
      `Bids on our brand in search engines: on ${companyName}, on misspelled forms of it, or on keywords that contain it. General keywords are welcome.`,
      'Unsolicited e-mail, comments or messages with your links.',
      'Links that open by themselves or are hidden, and any other way of marking a visitor as yours who has not clicked.',
      `False statements about our prices or services, and websites that pass for one of ${companyName}.`,
    ],
  },
  {
    heading: 'When we do not pay',
    rules: [
      'The client canceled, did not pay or got a refund before the sale was due.',
      "The details of the client's account match those of yours or of another account.",
      'You or the client broke these terms. In serious cases we end your part in the program, and what has not been paid by then is lost.',
    ],
  },
  {
    heading: 'Changes and questions',
    rules: [
      'We may change these terms or the commission. A change holds for sales that are made after it.',
      `If you are not sure whether something is allowed, please ask us first: ${supportEmail}.`,
    ],
  },
]
