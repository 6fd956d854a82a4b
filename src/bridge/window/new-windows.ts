/** Passes the address of each `window.open` to the main process instead of opening a window. */
export function stopNewWindows(leave: (url: string) => void) {
  window.open = (url) => {
    if (url) leave(new URL(url, location.href).href)
    return null
  }
}
