import { createSignal } from './signal.ts'

const resets = createSignal()

/**
 * Every store that holds data of the account registers its reset here. The resets run when the user
 * signs out or another one signs in, and after every test.
 */
export const onSignOut = resets.subscribe

export const resetLocalState = () => resets.emit()
