import { MINUTE } from '../../lib/times.ts'
import { createSignal } from '../signal.ts'

/** Whoever has touched nothing for so long may have worked on another computer. */
const AWAY_MS = 5 * MINUTE

const { subscribe, emit } = createSignal()

/**
 * Tells when somebody comes back to the window. One that was left in front has kept its focus, so that
 * only the first movement in it tells.
 */
export const onReturn = subscribe

let touchedAt = Date.now()

function touched({ type }: Event) {
  const wasAway = Date.now() - touchedAt > AWAY_MS
  touchedAt = Date.now()
  // A window without the focus is about to get it, or is only passed by.
  if (type === 'focus' || (wasAway && document.hasFocus())) emit()
}

for (const type of ['focus', 'pointermove', 'pointerdown', 'keydown']) {
  globalThis.addEventListener?.(type, touched)
}
