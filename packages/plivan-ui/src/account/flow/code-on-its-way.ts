import { EmailKindSchema } from '@plivan/contract/records/account.ts'
import { z } from 'zod'
import { usePlivan } from '../../core/store/plivan-store.ts'
import type { SignInState } from './sign-in-state.ts'

/** A key in the session storage: a pending sign-in does not outlive its window. */
const STORAGE_KEY = 'marketing-plivan:code-on-its-way'

/** Must not contain the password, which the main process keeps until the sign-in ends. */
const CodeOnItsWaySchema = z.object({
  step: z.literal('check'),
  mode: z.enum(['signup', 'login']),
  name: z.string(),
  email: z.string(),
  kinds: z.record(z.string(), EmailKindSchema.shape.kind),
  sentTo: z.string(),
})

/** Stores the sign-in while it waits for a code, so that a reload returns to that step. */
export function keepCodeOnItsWay(state: SignInState) {
  const signedOut = usePlivan.getState().sessionStatus === 'signed-out'
  const code = signedOut ? CodeOnItsWaySchema.safeParse(state).data : undefined
  try {
    if (code) sessionStorage.setItem(STORAGE_KEY, JSON.stringify(code))
    else sessionStorage.removeItem(STORAGE_KEY)
  } catch {
    // Without storage, a reload starts the sign-in over.
  }
}

export function codeOnItsWay() {
  try {
    const stored = JSON.parse(sessionStorage.getItem(STORAGE_KEY) ?? 'null')
    return CodeOnItsWaySchema.safeParse(stored).data
  } catch {
    return undefined
  }
}
