import { accountCreated } from '../../core/store/account-created.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { loadOnboarding } from '../gate/onboarding-record.ts'
import type { SignInStore } from './sign-in-state.ts'

/** Loads the session so that the gate can show the next view. The step stays busy until then. */
export async function signedIn(created: boolean, { setState }: SignInStore) {
  if (created) accountCreated()
  await usePlivan.getState().boot()
  // The gate needs this record as well.
  if (usePlivan.getState().sessionStatus === 'signed-in') await loadOnboarding()
  setState({ busy: false })
}
