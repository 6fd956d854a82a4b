import type { KeyboardEvent, MouseEvent } from 'react'

const CONTROLS = 'a, button:not(:disabled), input, label'

/** Returns false for a press on or just next to a control, and for one that selects text. */
export function isPressOnRow({ target, currentTarget }: MouseEvent) {
  // React events from menus and dialogs opened in the row also arrive here, although their elements
  // are elsewhere in the document.
  if (!(target instanceof Element) || !currentTarget.contains(target)) return false
  if (target.closest(CONTROLS) || String(getSelection())) return false
  const cell = target.closest<HTMLElement>('[role=cell]')
  return cell?.dataset.name !== undefined || !cell?.querySelector(CONTROLS)
}

/**
 * Moves the focus with the arrow keys: up and down between rows, to the control in the same column
 * if there is one, and left from an inner row to its parent row. Returns false for any other key.
 */
export function moveFocus({ key, target, currentTarget: row }: KeyboardEvent<HTMLElement>) {
  const column = [...row.children].findIndex(
    (cell) => target instanceof Node && cell.contains(target),
  )
  if (key === 'ArrowDown') return focusFrom(row, 'nextElementSibling', column)
  if (key === 'ArrowUp') return focusFrom(row, 'previousElementSibling', column)
  return (
    key === 'ArrowLeft' &&
    row.dataset.inner !== undefined &&
    focusFrom(row, 'previousElementSibling', 0, ':not([data-inner])')
  )
}

function focusFrom(
  row: Element,
  step: 'nextElementSibling' | 'previousElementSibling',
  column: number,
  wanted = '*',
) {
  for (let next = row[step]; next; next = next[step]) {
    const control =
      next.children[column]?.querySelector<HTMLElement>(CONTROLS) ??
      next.querySelector<HTMLElement>(CONTROLS)
    if (control && next.matches(wanted)) {
      control.focus()
      return true
    }
  }
  return false
}
