import type { InvoiceRow } from './invoiceStore'

/** Returns the invoices of a year and month. An empty string means any year, or any month. */
export function invoicesOfPeriod(rows: InvoiceRow[], year: string, month: string) {
  const isOfPeriod = ({ date_raw }: InvoiceRow) =>
    (!year || Number(date_raw.slice(0, 4)) === Number(year)) &&
    (!month || Number(date_raw.slice(5, 7)) === Number(month))
  return year || month ? rows.filter(isOfPeriod) : rows
}
