import { create } from 'zustand'
import { onSignOut } from '../../core/sign-out.ts'
import { onAccountCreated } from '../../core/store/account-created.ts'

interface OnboardingGateState {
  /** True while the start steps block the rest of the application. */
  pending: boolean
  /**
   * True once the start steps are finished in this window, even if the stored record does not say
   * so yet.
   */
  finishedHere: boolean
}

const INITIAL: OnboardingGateState = { pending: false, finishedHere: false }

export const useOnboardingGate = create<OnboardingGateState>(() => INITIAL)

export const armOnboardingGate = () => useOnboardingGate.setState({ pending: true })

/** Opens the application without waiting for the server to return the finished record. */
export const openOnboardingGate = () =>
  useOnboardingGate.setState({ pending: false, finishedHere: true })

onAccountCreated(armOnboardingGate)
onSignOut(() => useOnboardingGate.setState(INITIAL))
