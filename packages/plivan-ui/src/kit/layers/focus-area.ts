/**
 * Focuses an element that is not a control. It is focusable only until it loses the focus, so that
 * a press inside it does not focus it.
 */
export function focusArea(area: HTMLElement) {
  area.tabIndex = -1
  area.focus({ preventScroll: true })
  area.addEventListener('blur', () => area.removeAttribute('tabindex'), { once: true })
}
