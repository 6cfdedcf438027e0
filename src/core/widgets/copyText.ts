/** Puts a text on the clipboard; yields whether that worked. */
export async function copyText(text: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(text)
    return true
  } catch {
    // Without https, or where the browser forbids it.
    return false
  }
}
