import { type KeyboardEvent, type MouseEvent, type SyntheticEvent, useRef } from 'react'

/** As long as two strokes of one key belong together. */
const DOUBLE_STROKE_MS = 400

/**
 * A double click counts once, and so does Enter when it is held or struck twice: the second half
 * would press what has taken the first one's place.
 */
export function useSinglePresses() {
  const enteredAt = useRef(-DOUBLE_STROKE_MS)
  const clicked = useRef<Element>(null)

  return {
    onClickCapture(event: MouseEvent) {
      const button = event.target instanceof Element ? event.target.closest('button') : null
      // A button that stays, such as the one that shows the password, takes each click.
      if (event.detail > 1 && button !== clicked.current) drop(event)
      clicked.current = button
    },
    onKeyDownCapture(event: KeyboardEvent) {
      if (event.key !== 'Enter') return
      if (event.repeat || event.timeStamp - enteredAt.current < DOUBLE_STROKE_MS) drop(event)
      enteredAt.current = event.timeStamp
    },
    /** Whoever has typed something means the next Enter. */
    onInputCapture: () => void (enteredAt.current = -DOUBLE_STROKE_MS),
  }
}

function drop(event: SyntheticEvent) {
  event.preventDefault()
  event.stopPropagation()
}
