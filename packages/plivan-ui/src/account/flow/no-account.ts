import { NO_ERROR, type SignInState } from './sign-in-state.ts'

/** An older server asks for a name where there is no account. */
export const isNoAccount = (code: string | undefined) =>
  code === 'SIGN_IN_NO_ACCOUNT' || code === 'SIGN_IN_NAME_REQUIRED'

/** The log-in says so, and offers to make one. */
export const noAccount = ({ email }: SignInState): Partial<SignInState> => ({
  ...inMode('login'),
  noAccountFor: email.trim(),
})

/** The first step of the other flow. What was typed stays. */
export const inMode = (mode: SignInState['mode']) =>
  ({
    mode,
    step: mode === 'signup' ? 'name' : 'email',
    busy: false,
    noAccountFor: null,
    ...NO_ERROR,
  }) satisfies Partial<SignInState>
