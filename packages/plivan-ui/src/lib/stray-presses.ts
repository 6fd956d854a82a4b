/** The elements that count as pressed, whichever of their parts is under the pointer. */
const PRESSED = 'button, a, label, input, [role]'

/**
 * When the first half of a double click removes something, the second half lands on whatever has
 * moved into its place, such as the next file of a list. It was not meant for that. Nor is it meant
 * to close what the first half has opened.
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
  /** A busy button takes no second press, which would select the text beside it instead. */
  const onMouseDown = (event: MouseEvent) => {
    if (event.detail > 1 && pressed instanceof HTMLButtonElement) event.preventDefault()
  }
  window.addEventListener('click', onClick, { capture: true })
  window.addEventListener('mousedown', onMouseDown, { capture: true })
}
