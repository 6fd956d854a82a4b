import {
  errorDetails,
  errorMessage,
  isPlivanApiError,
  type PlivanApiError,
} from '../../core/errors/api-error.ts'
import { AUTH_COPY } from '../auth-copy.ts'
import type { SignInState } from './sign-in-state.ts'

export function attemptsLeftOf(error: unknown) {
  const { attemptsLeft } = errorDetails(error)
  return typeof attemptsLeft === 'number' ? attemptsLeft : null
}

/** The state that shows a failure on the current step. */
export function failed(error: unknown, state: SignInState): Partial<SignInState> {
  const words = isPlivanApiError(error) && WORDS[error.code]?.(error, state)
  return { busy: false, errorField: null, error: errorMessage(error), ...words }
}

type Words = (error: PlivanApiError, state: SignInState) => Partial<SignInState>

/** Failures that are not listed here show the server's message. */
const WORDS: Partial<Record<PlivanApiError['code'], Words>> = {
  SIGN_IN_PASSWORD_INVALID: () => ({ error: AUTH_COPY.login.wrong, errorField: 'password' }),
  SIGN_IN_NO_PASSWORD: (error) => ({ error: noPasswordWords(error), errorField: 'password' }),
  SIGN_IN_RESET_INVALID: () => ({ error: AUTH_COPY.reset.invalid }),
  VALIDATION(error) {
    const { field } = errorDetails(error)
    return { errorField: field === 'email' || field === 'password' ? field : null }
  },
  SIGN_IN_CODE_INVALID: (error, { codeGeneration }) => ({
    error: AUTH_COPY.check.codeWrong(attemptsLeftOf(error)),
    codeGeneration: codeGeneration + 1,
  }),
  SIGN_IN_LINK_PENDING: () => ({ error: AUTH_COPY.check.linkPending }),
  // Lets the operator request a new code immediately.
  SIGN_IN_EXPIRED: (error) => ({
    error: errorDetails(error).answerLost ? AUTH_COPY.check.answerLost : AUTH_COPY.check.expired,
    resendIn: 0,
  }),
  NOT_CONFIGURED: () => ({ error: AUTH_COPY.notConfigured }),
  UPSTREAM_UNAVAILABLE: () => ({ error: AUTH_COPY.unreachable }),
}

/** Why the account has no password, which decides what to suggest instead. */
export function noPasswordReason(error: unknown) {
  const { kind, google } = errorDetails(error)
  if (kind === 'company') return 'company'
  return google === true ? 'google' : 'none'
}

const noPasswordWords = (error: unknown) =>
  ({
    company: AUTH_COPY.login.noPasswordCompany,
    google: AUTH_COPY.login.noPasswordGoogle,
    none: AUTH_COPY.login.noPassword,
  })[noPasswordReason(error)]
