/** An address with a local part, labels parted by dots and a last label of two characters or more. */
export const isEmailAddress = (text: string) => /^[\w.+-]+@(?:[A-Za-z0-9-]+\.)+[A-Za-z0-9]{2,}$/.test(text)

const isLoopback = (host: string) => host === 'localhost' || host === '[::1]' || host.startsWith('127.')

/** The provider's page for lost passwords: beside the portal's own page, and always asked by https. */
export function passwordPageAddress({ protocol, hostname, host, pathname }: Location) {
  const scheme = isLoopback(hostname) ? protocol : 'https:'
  const directory = pathname.slice(0, pathname.lastIndexOf('/') + 1)
  return `${scheme}//${host}${directory}password.php`
}
