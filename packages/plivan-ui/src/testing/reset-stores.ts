import { resetLocalState } from '../core/sign-out.ts'
import { usePlivan } from '../core/store/plivan-store.ts'

/** What a sign-out does, and the session itself as at the page's start. */
export function resetStores() {
  usePlivan.setState(usePlivan.getInitialState(), true)
  resetLocalState()
}
