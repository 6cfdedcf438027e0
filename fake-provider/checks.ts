// The provider's rules for IPv4 addresses, full host names and strong passwords.

export const isAddress = (text: string) =>
  /^(\d{1,3}\.){3}\d{1,3}$/.test(text) && text.split('.').every(part => Number(part) < 256)

export const isHostName = (text: string) =>
  /^([a-z\d]([a-z\d-]*[a-z\d])?\.)+[a-z][a-z\d-]*[a-z\d]$/i.test(text)

export const isStrong = (password: string) =>
  password.length >= 8 && [/[a-z]/, /[A-Z]/, /\d/, /[^\w\s]/].every(kind => kind.test(password))
