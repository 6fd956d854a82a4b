import type { KeyboardEvent, MouseEvent } from 'react'

const CONTROLS = 'a, button:not(:disabled), input, label'

/** A press on a control, or just beside one, is no press on the row; nor is marking its words. */
export function isPressOnRow({ target, currentTarget }: MouseEvent) {
  // Menus and dialogs opened from the row stand elsewhere, but their presses arrive here as well.
  if (!(target instanceof Element) || !currentTarget.contains(target)) return false
  if (target.closest(CONTROLS) || String(getSelection())) return false
  const cell = target.closest<HTMLElement>('[role=cell]')
  return cell?.dataset.name !== undefined || !cell?.querySelector(CONTROLS)
}

/**
 * Moves the focus up and down the rows, to the control in the same column if there is one, and
 * from an inner row left to the one that holds it. Gives false for any other key.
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
