import { createSignal } from './signal.ts'

const resets = createSignal()

/**
 * Every store that holds something of the account enters its reset here. They run whenever the
 * signed-in user changes or goes away, and after every test.
 */
export const onSignOut = resets.subscribe

export const resetAccountState = () => resets.emit()
