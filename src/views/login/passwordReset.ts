/** Whether a text has the form of an email address, with a top-level domain of at least two characters. */
export const isEmailAddress = (text: string) => /^[\w.+-]+@(?:[A-Za-z0-9-]+\.)+[A-Za-z0-9]{2,}$/.test(text)

const isLoopback = (host: string) => host === 'localhost' || host === '[::1]' || host.startsWith('127.')

/** Returns the URL of the provider's password page: in the portal's folder, and over HTTPS except on localhost. */
export function passwordPageAddress({ protocol, hostname, host, pathname }: Location) {
  const scheme = isLoopback(hostname) ? protocol : 'https:'
  const directory = pathname.slice(0, pathname.lastIndexOf('/') + 1)
  return `${scheme}//${host}${directory}password.php`
}
