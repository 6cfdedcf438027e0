/** Saves content that is already in the browser as a file. */
export function downloadFile(name: string, content: BlobPart, type = 'text/plain') {
  const address = URL.createObjectURL(new Blob([content], { type }))
  const link = Object.assign(document.createElement('a'), { href: address, download: name })
  link.click()
  // Revoke the URL later, since some browsers read it only after the click.
  setTimeout(() => URL.revokeObjectURL(address), 60_000)
}
