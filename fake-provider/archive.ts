/** Returns a base64-encoded tar archive with one text file, so that a downloaded backup can be opened. */
export function archive(name: string, text: string): string {
  const content = new TextEncoder().encode(text)
  const header = new Uint8Array(512)
  const write = (offset: number, value: string) => header.set(new TextEncoder().encode(value), offset)
  const octal = (value: number, length: number) => value.toString(8).padStart(length, '0')

  write(0, name)
  write(100, '0000644\0')
  write(108, '0000000\0'.repeat(2))
  write(124, `${octal(content.length, 11)}\0`)
  write(136, `${octal(Date.UTC(2026, 11, 20) / 1000, 11)}\0`)
  write(148, ' '.repeat(8))
  write(156, '0')
  write(257, 'ustar\0')
  write(263, '00')
  const sum = header.reduce((total, byte) => total + byte, 0)
  write(148, `${octal(sum, 6)}\0 `)

  const file = new Uint8Array(512 + Math.ceil(content.length / 512) * 512 + 1024)
  file.set(header)
  file.set(content, 512)
  return btoa(String.fromCharCode(...file))
}
