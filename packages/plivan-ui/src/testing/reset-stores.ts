import { resetLocalState } from '../core/sign-out.ts'
import { usePlivan } from '../core/store/plivan-store.ts'

/** Resets everything that a sign-out resets, and the session too. */
export function resetStores() {
  usePlivan.setState(usePlivan.getInitialState(), true)
  resetLocalState()
}
