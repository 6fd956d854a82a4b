import { createSignal } from './signal.ts'

const resets = createSignal()
const departures = createSignal()

/**
 * Every store that holds data of the account registers its reset here. The resets run when the user
 * signs out or another one signs in, and after every test.
 */
export const onSignOut = resets.subscribe

/**
 * The same for what the user has written and not sent. It survives an expired session, because the
 * user usually signs in again and continues.
 */
export const onUserLeft = departures.subscribe

export const forgetUnsent = () => departures.emit()

export function resetLocalState({ keepsUnsent = false } = {}) {
  resets.emit()
  if (!keepsUnsent) forgetUnsent()
}
