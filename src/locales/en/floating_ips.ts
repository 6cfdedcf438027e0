export const list = {
  title: 'Floating IPs Services List',
  orderTitle: 'Order Floating IP Registrations',
}

export const view = {
  title: 'View Floating IP {id}',
  package: 'Package',
  nextInvoiceDate: 'Next Invoice Date:',
  billing: 'Billing',
  billed: 'billed:',
  statusIs: 'Status is:',
  floatingIp: 'Floating IP',
  links: 'Links',
  welcomeEmailConfirm: 'Are you sure you want to resend the welcome email?',
  emailSent: 'Email Sent',
  emailSentMessage: 'The welcome email has been resent. Check your inbox.',
}

export const order = {
  title: 'Order Floating IP',
}

export const changeIp = {
  title: 'Change Target IP',
}

export default { list, view, order, changeIp }
