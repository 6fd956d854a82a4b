/** Answers whether the text is on the clipboard; the caller tells the operator. */
export async function copyText(text: string) {
  try {
    await navigator.clipboard.writeText(text)
    return true
  } catch {
    return false
  }
}
