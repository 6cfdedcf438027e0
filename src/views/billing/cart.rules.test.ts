import { describe, expect, it } from 'vitest'
import { readAs } from '@/core/api/readAs'
import { cartRecord, isPayable, type CartRecord, type PayableInvoice, type ServerEntry } from './cartRecord'
import { sumsOf } from '@/core/services/invoices/unpaidSums'
import { isPreselected, payPalItems } from './cartSums'
import { obstacleOf } from './paymentMethods'
import { driveSummary, serverInvoiceNote } from './serverNote'

const row = (changes: Partial<PayableInvoice> = {}): PayableInvoice => ({
  invoices_id: 1201,
  service_label: 'INV1201',
  invoices_amount: 10.5,
  prepay_invoice: false,
  invoices_module: 'vps',
  invoices_service: 12,
  invoices_description: 'VPS',
  invoices_date: '2026-12-01',
  service_status: 'active',
  ...changes,
})
const small = row({ invoices_id: 1202, service_label: 'SERVICEvps5', invoices_amount: 4.25 })
const funds = row({ invoices_id: 1203, invoices_amount: 100, prepay_invoice: true })

describe('the cart', () => {
  it.each([
    ['all invoices except purchases of funds', [], [true, true, false]],
    ['an invoice by its id', ['1201'], [true, false, false]],
    ['an invoice by its label', ['SERVICEvps5'], [false, true, false]],
    ['a purchase of funds by its id', ['1203'], [false, false, true]],
  ])('preselects %s', (_, named, expected) => {
    expect([row(), small, funds].map(one => isPreselected(one, named))).toEqual(expected)
  })

  it("can't pay an invoice without a label", () => {
    expect([row(), row({ service_label: '' })].map(isPayable)).toEqual([true, false])
  })

  it.each([
    ['an invoice', 'cc', sumsOf([small]), ''],
    ['an invoice', 'bank', sumsOf([small]), 'not available'],
    ['an empty selection', 'cc', sumsOf([]), 'choose an invoice'],
    // Sufficient funds don't rule out other methods, because the provider may not accept the funds for this invoice.
    ['an amount within the funds', 'prepay', sumsOf([small]), ''],
    ['an amount within the funds', 'cc', sumsOf([small]), ''],
    ['an amount above the funds', 'prepay', sumsOf([row()]), "don't cover"],
    ['a purchase of funds', 'prepay', sumsOf([{ ...small, prepay_invoice: true }]), 'not available'],
    ['a total of $0', 'prepay', sumsOf([row({ invoices_amount: 0 })]), ''],
    ['a total of $0', 'cc', sumsOf([row({ invoices_amount: 0 })]), 'too small'],
    ['$4.25', 'payssion', sumsOf([small]), 'too small'],
    ['$10.50', 'payssion', sumsOf([row()]), ''],
    ['$10.50', 'coinpay', sumsOf([row()]), 'too small'],
  ])('knows whether %s can be paid by %s', (_, id, sums, reason) => {
    const method = (available: boolean, min = 0) => ({ name: '', description: '', icon: '', available, min })
    const paymentMethodsData = {
      ...{ cc: method(true), prepay: method(true), bank: method(false) },
      ...{ payssion: method(true), coinpay: method(true, 20) },
    }
    const obstacle = obstacleOf(id, { paymentMethodsData, payssion_min: 5, prepay: 10 }, sums)
    expect(obstacle).toMatch(reason || /^$/)
  })

  it.each([[['USD', 'EUR']], [{ 'row 0': 'USD', 'row 1': 'EUR' }], [{ USD: 'US Dollar', EUR: 'Euro' }]])(
    'reads the currency codes from %j',
    currencies => expect(readAs(cartRecord.currency_arr, currencies)).toEqual(['USD', 'EUR']),
  )

  it('sends items to PayPal that add up to the amount', () => {
    const values = (amount: number) =>
      payPalItems([row(), small], amount, 'EUR').map(({ unit_amount }) => unit_amount.value)
    expect(values(14.75)).toEqual(['10.50', '4.25'])
    const thirds = [1, 2, 3].map(() => row({ invoices_amount: 3.333 }))
    expect(payPalItems(thirds, sumsOf(thirds).total, 'EUR')).toMatchObject([
      { unit_amount: { value: '10.00' } },
    ])
  })
})

describe("a server's note", () => {
  const hds = [
    { id: 5, short_desc: '1 TB SSD' },
    { id: 7, short_desc: '4 TB HDD' },
  ]
  const server = (changes: Partial<ServerEntry> = {}): ServerEntry => ({
    ...{ server_id: 4003, server_comment: '', server_extra: '' },
    ...{ server_dedicated_hd1: undefined, server_dedicated_hd2: undefined },
    ...changes,
  })

  it.each<[Partial<ServerEntry>, string]>([
    [{ server_dedicated_hd1: 5, server_dedicated_hd2: 5 }, '2 x 1 TB SSD'],
    [{ server_dedicated_hd1: 5, server_dedicated_hd2: 5, server_extra: '{"hd":[5,5]}' }, '2 x 1 TB SSD'],
    [{ server_dedicated_hd1: 5, server_extra: '{"hd":[7]}' }, '1 TB SSD, 4 TB HDD'],
    [{ server_dedicated_hd1: 7, server_extra: 'no JSON' }, '4 TB HDD'],
    [{ server_dedicated_hd1: '5', server_extra: 'null' }, ''],
  ])('summarizes the drives of %j as "%s"', (changes, summary) => {
    expect(driveSummary(server(changes), hds)).toBe(summary)
  })

  it('contains the plan and the drives, but nothing that is for staff only', () => {
    const comment = 'Ryzen plan<br>Customers IP 10.0.0.1<br>root pass: x'
    const cart = { hds, serverInfo: [server({ server_comment: comment, server_dedicated_hd1: 5 })] }
    const invoice = row({ invoices_module: 'servers', invoices_service: 4003 })
    expect(serverInvoiceNote(invoice, cart as unknown as CartRecord)).toBe('Ryzen plan<br><br>HD: 1 TB SSD')
    expect(serverInvoiceNote(row({ invoices_service: 4003 }), cart as unknown as CartRecord)).toBe('')
  })
})
