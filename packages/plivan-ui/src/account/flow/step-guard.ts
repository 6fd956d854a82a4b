import type { SignInState, SignInStore } from './sign-in-state.ts'

type Changes = Partial<SignInState> | ((state: SignInState) => Partial<SignInState>)

/**
 * Applies the result of a call only while the step that made the call is still shown. A late answer
 * then neither moves an operator who has continued, nor shows another step's error.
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
