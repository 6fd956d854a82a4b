import { MINUTE } from '../../lib/times.ts'
import { createSignal } from '../signal.ts'

/** After this long without any input, the operator may have worked on another computer. */
const AWAY_MS = 5 * MINUTE

const { subscribe, emit } = createSignal()

/**
 * Fires when the operator comes back to the window. A window left in front keeps its focus, so the
 * first input after a long pause also counts as a return.
 */
export const onReturn = subscribe

let touchedAt = Date.now()

function touched({ type }: Event) {
  const wasAway = Date.now() - touchedAt > AWAY_MS
  touchedAt = Date.now()
  // Ignores input without focus: either a focus event follows, or the pointer only passes over the
  // window.
  if (type === 'focus' || (wasAway && document.hasFocus())) emit()
}

for (const type of ['focus', 'pointermove', 'pointerdown', 'keydown']) {
  globalThis.addEventListener?.(type, touched)
}
