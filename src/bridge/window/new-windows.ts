/** No script opens a second window; the main process decides what becomes of the address. */
export function stopNewWindows(leave: (url: string) => void) {
  window.open = (url) => {
    if (url) leave(new URL(url, location.href).href)
    return null
  }
}
