import type { SignInState, SignInStore } from './sign-in-state.ts'

type Changes = Partial<SignInState> | ((state: SignInState) => Partial<SignInState>)

/**
 * Applies the result of a call only while the step that made the call still shows. A late answer
 * then neither moves somebody who has gone on, nor shows an error of another step.
 */
export function whileHere({ getState, setState }: SignInStore) {
  const { step, mode } = getState()
  const isHere = () => getState().step === step && getState().mode === mode
  return {
    isHere,
    setHere: (changes: Changes) => {
      if (isHere()) setState(changes)
    },
  }
}
