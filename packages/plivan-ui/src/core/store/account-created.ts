import { createSignal } from '../signal.ts'

/** Fires after a sign-in that created the account. The start steps then open. */
export const { subscribe: onAccountCreated, emit: accountCreated } = createSignal()
