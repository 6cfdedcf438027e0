import { moduleLinks } from '@/core/services/modules'
import type { CartInvoiceRow, CartRecord } from '@/views/billing/cartRecord'
import type { PrepaysAnswer } from '@/views/billing/prepayStore'
import { modules } from '../modules'
import { originOf, refuse, textOf, type Call, type Endpoints, type Sent, type Session } from '../provider'
import { accountOf } from '../records/account'
import {
  addInvoice,
  fundsOf,
  invoiceRow,
  invoicesOf,
  isCovered,
  labelOf,
  ledgerOf,
  payInvoices,
  prepay,
  unpaidOf,
  type Invoice,
} from '../records/billing'
import { findService, statusOf } from '../services'

const monthNames = [
  ...['January', 'February', 'March', 'April', 'May', 'June', 'July'],
  ...['August', 'September', 'October', 'November', 'December'],
]
const moduleNames = {
  default: 'All',
  vps: 'VPS',
  domains: 'Domains',
  servers: 'Servers',
  websites: 'Web Hosting',
}

/** The value of one US dollar in each currency. */
const rates: Record<string, number> = { USD: 1, EUR: 0.9, GBP: 0.8 }
const symbols: Record<string, string> = { USD: '$', EUR: '€', GBP: '£' }

function serviceStatus(session: Session, { module, service }: Invoice) {
  const services = modules.find(({ path }) => path === moduleLinks(module))
  const billed = services && findService(services, session, service)
  return billed && statusOf(services, billed)
}

/** Formats an amount with separators, such as 1,234.50. */
const written = (amount: number) =>
  amount.toLocaleString('en-US', { minimumFractionDigits: 2, maximumFractionDigits: 2 })

const cartRow = (session: Session, one: Invoice, rate: number): Sent<CartInvoiceRow> => ({
  invoices_id: one.id,
  service_label: labelOf(one),
  invoices_amount: written(one.amount * rate),
  invoices_module: one.module,
  invoices_service: one.service,
  invoices_description: `${one.description} ${one.name}`.trim(),
  invoices_date: one.date,
  service_status: serviceStatus(session, one),
  ...(one.isForFunds && { prepay_invoice: 1 }),
})

const daysAgo = (days: number) => new Date(Date.now() - days * 24 * 60 * 60 * 1000).toISOString().slice(0, 10)

function cart({ session, query }: Call): Sent<CartRecord> {
  const currency = query.currency ?? 'USD'
  const rate = rates[currency] ?? 1
  const days = Number(query.invoice_days ?? 0)
  const rows = unpaidOf(session).filter(({ date }) => !days || date >= daysAgo(days))
  const method = (name: string, description: string, icon: string, more = {}) => ({
    ...{ name, description, icon, available: true },
    ...more,
  })
  return {
    invrows: Object.fromEntries(rows.map(one => [one.id, cartRow(session, one, rate)])),
    currencySymbol: symbols[currency] ?? '$',
    paymentMethodsData: {
      paypal: method('PayPal', 'Your PayPal balance, bank or card', 'fab fa-paypal'),
      cc: method('Credit Card', 'A card that is verified here', 'far fa-credit-card'),
      prepay: method('Prepaid Funds', 'What you have paid in advance', 'fas fa-wallet', {
        available: fundsOf(session) > 0,
      }),
      payssion: method('Payssion', 'Local ways to pay', 'fas fa-globe'),
      coinpay: method('Bitcoin', 'Pay with coins', 'fab fa-bitcoin', { min: 5 }),
      bank: method('Bank Transfer', 'By hand, credited by our staff', 'fas fa-building-columns'),
    },
    modules: moduleNames,
    modules_counts: session.customer.isEmpty ? {} : { vps: 3, domains: 3, servers: 1 },
    // Null if the customer has never had prepaid funds.
    prepay: ledgerOf(session).prepays.length ? written(fundsOf(session) * rate) : null,
    payssion_min: 10,
    currency_arr: Object.keys(rates),
    invoice_days: days,
    hds: [
      { id: 5, short_desc: '1 TB SSD' },
      { id: 7, short_desc: '4 TB HDD' },
    ],
    serverInfo: [
      {
        server_id: 4003,
        server_comment: 'Ryzen 9 plan<br>Customers IP 203.0.113.40<br>Rack 7',
        server_dedicated_hd1: 5,
        server_dedicated_hd2: 5,
        server_extra: '[]',
      },
    ],
  }
}

const invoiceMarkup = (one: Invoice, { customer }: Session) => `
<h2>Invoice ${one.id}</h2>
<p>${one.date} · ${customer.name} · ${one.paidOn ? `Paid on ${one.paidOn}` : '<b>Unpaid</b>'}</p>
<table class="table" width="100%">
  <thead><tr><th>Description</th><th class="text-end">Amount</th></tr></thead>
  <tbody>
    <tr><td>${one.description} ${one.name}</td><td align="right">$${one.amount.toFixed(2)}</td></tr>
    <tr><td><b>Total</b></td><td align="right"><b>$${one.amount.toFixed(2)}</b></td></tr>
  </tbody>
</table>`

const findInvoice = ({ session, params }: Call) =>
  ledgerOf(session).invoices.find(({ id }) => String(id) === params.id) ??
  refuse('There is no such invoice.', { status: 404 })

/** Depending on the method, pays immediately or returns a redirect or form that leads to the payment provider. */
function pay(call: Call) {
  const { session, params, query } = call
  const labels = (params.invoices ?? '').split(',')
  const due = invoicesOf(session, labels)
  if (!due.length) refuse('These invoices are paid already.')
  const page = `${originOf(call)}/provider/pay`
  const back = { back: query.redirectUrl ?? '', invoices: labels.join(',') }

  if (params.method === 'prepay') {
    const owed = due.reduce((sum, { amount }) => sum + amount, 0)
    if (owed > fundsOf(session) || !due.every(one => isCovered(session, one)))
      refuse('Your prepaid funds do not suffice.', { as: 'text' })
    payInvoices(session, labels, 10)
    return { type: 'single' }
  }
  if (params.method === 'cc') {
    const { ccs } = accountOf(session).data
    if (!Object.values(ccs).some(({ verified }) => verified)) refuse('Please verify a credit card first.')
    payInvoices(session, labels, 2)
    return { type: 'single' }
  }
  if (params.method === 'payssion') {
    return { type: 'redirect', redirect: `${page}?${new URLSearchParams(back).toString()}` }
  }
  return {
    type: 'submit',
    action: page,
    method: 'POST',
    items: { ...back, submit: 'pay' },
  }
}

const perPage = 10

function prepays({ session, query }: Call): Sent<PrepaysAnswer> & { error: boolean } {
  const all = ledgerOf(session).prepays
  const page = Number(query.page ?? 1)
  const shown = all.slice((page - 1) * perPage, page * perPage)
  return {
    error: false,
    custid: session.customer.account_id,
    ima: 'client',
    modules: moduleNames,
    prepays: shown.map(({ id, module, remaining, isAutomatic, history }) => ({
      prepay: {
        prepay_id: id,
        prepay_module: module || null,
        prepay_remaining_disp: `$${remaining.toFixed(2)}`,
        prepay_automatic_use: isAutomatic ? '1' : '0',
      },
      ...(history.length && { history }),
    })),
    total_pages: Math.max(1, Math.ceil(all.length / perPage)),
    total_records: all.length,
    limit: perPage,
    page,
    curr_page_records: shown.length,
    allInfo: {},
  }
}

export default {
  'GET /billing/cart': cart,
  'GET /pay/:method/:invoices': pay,

  'GET /billing/invoices': ({ session }) => {
    const { invoices } = ledgerOf(session)
    const years = [...new Set(invoices.map(({ date }) => date.slice(0, 4)))]
    return {
      rows: invoices.map(invoiceRow),
      months_arr: Object.fromEntries(monthNames.map((name, index) => [index + 1, name])),
      years_arr: Object.fromEntries(years.map(year => [year, year])),
    }
  },
  'GET /billing/invoices/:id': call => invoiceMarkup(findInvoice(call), call.session),
  'DELETE /billing/invoices/:id': call => {
    const one = findInvoice(call)
    if (one.paidOn) refuse('A paid invoice can not be deleted.', { as: 'text', status: 200 })
    const { invoices } = ledgerOf(call.session)
    invoices.splice(invoices.indexOf(one), 1)
    return `Invoice ${one.id} has been deleted.`
  },

  'GET /billing/prepays': prepays,
  'POST /billing/prepays': ({ session, body }) => {
    const amount = Number(body.amount)
    if (!(amount >= 1)) refuse('Please enter an amount of $1.00 or more.', { as: 'errors' })
    const id = session.provider.nextId()
    const module = textOf(body.module)
    const bought = prepay({
      id,
      module: module === 'default' ? '' : module,
      remaining: amount,
      isAutomatic: body.automatic_use === '1',
      history: [],
    })
    const onPaid = () => void ledgerOf(session).prepays.push(bought)
    const description = 'Prepaid funds'
    return {
      invoice: addInvoice(session, { module, service: id, amount, description, isForFunds: true, onPaid }),
    }
  },
  'POST /billing/payment_method': ({ session, body }) => {
    const { data } = accountOf(session)
    Object.assign(data, body)
    data.cc = data.ccs[data.payment_method.replace('cc', '')]?.cc ?? data.cc
    return { success: true }
  },
} satisfies Endpoints
