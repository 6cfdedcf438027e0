import type { InvoiceRow } from './invoiceStore'

/** The invoices of a year, of a month, or of a month of any year; an empty text asks for all. */
export function invoicesOfPeriod(rows: InvoiceRow[], year: string, month: string) {
  const isOfPeriod = ({ date_raw }: InvoiceRow) =>
    (!year || Number(date_raw.slice(0, 4)) === Number(year)) &&
    (!month || Number(date_raw.slice(5, 7)) === Number(month))
  return year || month ? rows.filter(isOfPeriod) : rows
}
