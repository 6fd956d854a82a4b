/** Opens a payment page in the system browser. Fails when it did not open. */
export async function openInBrowser(url: string) {
  if (!window.plivan) throw new Error('There is no browser to open this in.')
  await window.plivan.openExternal(url)
}
