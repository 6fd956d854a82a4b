import { create } from 'zustand'
import { onSignOut } from '../../core/sign-out.ts'
import { onAccountCreated } from '../../core/store/account-created.ts'

interface OnboardingGateState {
  /** The start steps have to be finished before anything else shows. */
  pending: boolean
  /** The start steps were finished in this window. The stored record may not say so yet. */
  finishedHere: boolean
}

const INITIAL: OnboardingGateState = { pending: false, finishedHere: false }

export const useOnboardingGate = create<OnboardingGateState>(() => INITIAL)

export const armOnboardingGate = () => useOnboardingGate.setState({ pending: true })

/** Lets the operator in at once, before the finished record comes back from the server. */
export const openOnboardingGate = () =>
  useOnboardingGate.setState({ pending: false, finishedHere: true })

onAccountCreated(armOnboardingGate)
onSignOut(() => useOnboardingGate.setState(INITIAL))
