export const SUSPENDED_MESSAGE = 'This account is suspended. Write to support to open it again.'

/** A sign-in that failed, with a sentence for the operator. */
export class SignInError extends Error {
  override readonly name = 'SignInError'
}

/** The sign-in succeeded, but this computer could not store the session. */
export class SessionNotKept extends SignInError {}
