/** What a press goes to, whichever part of it lies under the pointer. */
const PRESSED = 'button, a, label, input, [role]'

/**
 * When the first half of a double click takes something away, the second half falls on what has moved
 * to its place, such as the next file of a list. It was not meant for that.
 */
export function ignoreStrayPresses() {
  let pressed: Element | null = null
  const onClick = (event: MouseEvent) => {
    const isStray = event.detail > 1 && pressed?.isConnected === false
    pressed = event.target instanceof Element ? event.target.closest(PRESSED) : null
    if (!isStray) return
    event.preventDefault()
    event.stopPropagation()
  }
  window.addEventListener('click', onClick, { capture: true })
}
