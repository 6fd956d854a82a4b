import type { SignInState, SignInStore } from './sign-in-state.ts'

type Changes = Partial<SignInState> | ((state: SignInState) => Partial<SignInState>)

/**
 * Applies the result of a call only while the step that made it is still shown. A late answer must
 * not move the operator or show an error on another step.
 */
export function stepGuard({ getState, setState }: SignInStore) {
  const { step, mode } = getState()
  const isHere = () => getState().step === step && getState().mode === mode
  return {
    isHere,
    setHere: (changes: Changes) => {
      if (isHere()) setState(changes)
    },
  }
}
