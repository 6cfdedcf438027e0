const image = (colour: string, drawing: string) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96"><rect x="4" y="14" width="88" height="68" rx="12" fill="${colour}"/>${drawing}</svg>`,
  )}`

const letters = (colour: string, text: string) =>
  image(
    colour,
    `<text x="48" y="60" text-anchor="middle" font-family="sans-serif" font-weight="700" font-size="34" fill="#fff">${text}</text>`,
  )

const line = (path: string) =>
  `<path d="${path}" fill="none" stroke="#fff" stroke-width="8" stroke-linecap="round" stroke-linejoin="round"/>`

const other = letters('#6c757d', '$')

/** Icons by the provider's id of the payment method. */
const paymentTypes: Record<string, string | undefined> = {
  1: letters('#1c4fa0', 'PP'),
  2: image('#0b7285', line('M14 38h68M24 62h18')),
  10: letters('#2b8a3e', 'PRE'),
  11: letters('#5f3dc4', 'CC'),
  12: image('#495057', line('M22 44l26-14 26 14M30 48v18M48 48v18M66 48v18')),
  13: letters('#a61e4d', 'CHK'),
  14: other,
  15: letters('#e67700', 'BTC'),
  16: letters('#087f5b', 'PAY'),
  17: letters('#364fc7', 'EU'),
  18: letters('#862e9c', 'AP'),
}

export const paymentTypeIcon = (id: string) => paymentTypes[id] ?? other
export const paidIcon = image('#2b8a3e', line('M30 50l13 13 24-28'))
export const unpaidIcon = image('#c92a2a', line('M34 34l28 28M62 34l-28 28'))
