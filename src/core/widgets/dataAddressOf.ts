/** Returns a `data:` URL with the content of a file. */
export function dataAddressOf(file: Blob): Promise<string> {
  const reader = new FileReader()
  return new Promise((resolve, reject) => {
    reader.addEventListener('error', () => reject(new Error('The file could not be read')))
    reader.addEventListener('load', () => resolve(reader.result as string))
    reader.readAsDataURL(file)
  })
}
