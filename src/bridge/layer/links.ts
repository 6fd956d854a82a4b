/** Stops links that would leave the page or open a window, and reports them. */
export function watchLinks(leave: (url: string) => void) {
  function follow(event: MouseEvent) {
    if (event.button > 1) return
    const link = event.composedPath().find((node) => node instanceof HTMLAnchorElement)
    if (!link?.href || link.download) return
    const newWindow = event.button === 1 || event.ctrlKey || event.metaKey || event.shiftKey
    const inside = link.origin === location.origin
    if (inside && !newWindow && !link.target) return
    event.preventDefault()
    // The second click of a double click would open the address again.
    if (!inside && event.detail < 2) leave(link.href)
  }
  window.addEventListener('click', follow, true)
  window.addEventListener('auxclick', follow, true)
}
