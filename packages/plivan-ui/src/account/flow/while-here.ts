import type { SignInState, SignInStore } from './sign-in-state.ts'

type Changes = Partial<SignInState> | ((state: SignInState) => Partial<SignInState>)

/**
 * For what a call brings to the step that made it. Whoever has left that step meanwhile is not led
 * elsewhere, nor told of a failure that is no longer theirs.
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
