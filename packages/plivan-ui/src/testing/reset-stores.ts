import { resetLocalState } from '../core/sign-out.ts'
import { usePlivan } from '../core/store/plivan-store.ts'

/** Resets everything that signing out resets, and also the session. */
export function resetStores() {
  usePlivan.setState(usePlivan.getInitialState(), true)
  resetLocalState()
}
