import { NO_ERROR, type SignInState } from './sign-in-state.ts'

/** An older server reports a missing account by asking for a name. */
export const isNoAccount = (code: string | undefined) =>
  code === 'SIGN_IN_NO_ACCOUNT' || code === 'SIGN_IN_NAME_REQUIRED'

/** Makes the log-in say that no account exists and offer to create one. */
export const noAccount = ({ email }: SignInState): Partial<SignInState> => ({
  ...stateForMode('login'),
  noAccountFor: email.trim(),
})

/** Returns to the first step of the given flow and keeps the typed values. */
export const stateForMode = (mode: SignInState['mode']) =>
  ({
    mode,
    step: mode === 'signup' ? 'name' : 'email',
    busy: false,
    noAccountFor: null,
    ...NO_ERROR,
  }) satisfies Partial<SignInState>
