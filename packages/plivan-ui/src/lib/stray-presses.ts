/** A press on any part of these elements counts as a press on the element. */
const PRESSED = 'button, a, label, input, [role]'

/**
 * Ignores the second half of a double click if the first half has removed or toggled the pressed
 * element. Otherwise it would hit whatever has moved into that place, such as the next file of a
 * list, or undo the toggle.
 */
export function ignoreStrayPresses() {
  let pressed: Element | null = null
  const onClick = (event: MouseEvent) => {
    const before = pressed
    pressed = event.target instanceof Element ? event.target.closest(PRESSED) : null
    const takesBack = before === pressed && pressed?.hasAttribute('aria-pressed')
    const isStray = event.detail > 1 && (before?.isConnected === false || takesBack)
    if (!isStray) return
    event.preventDefault()
    event.stopPropagation()
  }
  /** A busy button ignores the second press, which would select the text next to it instead. */
  const onMouseDown = (event: MouseEvent) => {
    if (event.detail > 1 && pressed instanceof HTMLButtonElement) event.preventDefault()
  }
  window.addEventListener('click', onClick, { capture: true })
  window.addEventListener('mousedown', onMouseDown, { capture: true })
}
