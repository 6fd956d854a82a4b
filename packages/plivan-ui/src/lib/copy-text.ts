/** Copies a text. Returns whether it worked, so that the caller can tell the operator. */
export async function copyText(text: string) {
  try {
    await navigator.clipboard.writeText(text)
    return true
  } catch {
    return false
  }
}
