import { createSignal } from './signal.ts'

const resets = createSignal()
const departures = createSignal()

/**
 * Every store with account data registers its reset here. The resets run when the user signs out or
 * another one signs in, and after every test.
 */
export const onSignOut = resets.subscribe

/**
 * Registers a reset for unsent text. The text survives an expired session, because the user usually
 * signs in again and continues.
 */
export const onUserLeft = departures.subscribe

export const forgetUnsent = () => departures.emit()

export function resetLocalState({ keepsUnsent = false } = {}) {
  resets.emit()
  if (!keepsUnsent) forgetUnsent()
}
