import { createSignal } from '../signal.ts'

/** Fires after a sign-in that created the account, to open the start steps. */
export const { subscribe: onAccountCreated, emit: accountCreated } = createSignal()
