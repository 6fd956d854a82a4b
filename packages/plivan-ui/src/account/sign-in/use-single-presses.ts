import { type KeyboardEvent, type MouseEvent, type SyntheticEvent, useRef } from 'react'

/** Two strokes within this time count as one double stroke. */
const DOUBLE_STROKE_MS = 400

/**
 * Drops the second half of a double click or a double Enter, which would press whatever the next
 * step shows in the same place.
 */
export function useSinglePresses() {
  const enteredAt = useRef(-DOUBLE_STROKE_MS)
  const clicked = useRef<Element>(null)

  return {
    onClickCapture(event: MouseEvent) {
      const button = event.target instanceof Element ? event.target.closest('button') : null
      // A button that is still there, such as the one that shows the password, takes both.
      if (event.detail > 1 && button !== clicked.current) drop(event)
      clicked.current = button
    },
    onKeyDownCapture(event: KeyboardEvent) {
      if (event.key !== 'Enter') return
      if (event.repeat || event.timeStamp - enteredAt.current < DOUBLE_STROKE_MS) drop(event)
      enteredAt.current = event.timeStamp
    },
    /** An Enter that follows typing always counts. */
    onInputCapture: () => void (enteredAt.current = -DOUBLE_STROKE_MS),
  }
}

function drop(event: SyntheticEvent) {
  event.preventDefault()
  event.stopPropagation()
}
