import { createSignal } from '../signal.ts'

/** A sign-in has just made its account, which the start steps then lead through. */
export const { subscribe: onAccountCreated, emit: accountCreated } = createSignal()
