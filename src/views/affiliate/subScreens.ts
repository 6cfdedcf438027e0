const screen = (path: string, key: string, icon: string) => ({ path, label: `affiliate.${key}`, icon })

/** The screens that the affiliate home links to. */
export const subScreens = [
  screen('signups', 'signups.title', 'fa-user'),
  screen('sales_graph', 'salesGraph', 'fa-chart-line'),
  screen('traffic_graph', 'webTrafficGraph', 'fa-chart-area'),
  screen('banners', 'viewBannersLinks', 'fa-image'),
  screen('dock_setup', 'setupLandingPage', 'fa-ticket-alt'),
  screen('payment_setup', 'setupPaymentMethod', 'fa-money-bill'),
  screen('rich_report', 'richReport', 'fa-file-lines'),
  screen('web_traffic', 'latestWebTraffic', 'fa-globe'),
  screen('status', 'statusLegend', 'fa-list-check'),
  screen('faq', 'frequentlyAskedQuestions', 'fa-circle-question'),
  screen('tos', 'termsOfService', 'fa-scale-balanced'),
]
