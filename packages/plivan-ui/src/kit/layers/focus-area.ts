/**
 * Gives the focus to something that is no control. It takes it only now: a press beside a control
 * leaves the focus to the page as ever.
 */
export function focusArea(area: HTMLElement) {
  area.tabIndex = -1
  area.focus({ preventScroll: true })
  area.addEventListener('blur', () => area.removeAttribute('tabindex'), { once: true })
}
