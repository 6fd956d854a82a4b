import type { EmailSignInRefusal } from '@plivan/contract/bridge.ts'
import type { ErrorCode } from '@plivan/contract/error-codes.ts'
import { SUSPENDED_MESSAGE } from './sign-in-error.ts'
import { isZorvelApiError, type ZorvelApiError } from './zorvel-api-error.ts'

const UNREACHABLE_MESSAGE = 'Zorvel cannot be reached right now. Try again in a moment.'
const SIGN_IN_EXPIRED_MESSAGE = 'This sign-in has expired. Ask for a new code.'
const ANSWER_LOST_MESSAGE =
  'An answer got lost on its way, so this code no longer works. Ask for a new one.'
const REFUSED_MESSAGE = 'Zorvel refused the sign-in.'

type Details = EmailSignInRefusal['details']
type Row = [code: ErrorCode, status: number, message: string, details?: Details]

const [NAME, EMAIL, PASSWORD] = [{ field: 'name' }, { field: 'email' }, { field: 'password' }]

/** Errors for input that the maker refuses, by the maker's reason. */
const INPUT_REFUSALS = new Map<string | null, Row>(
  Object.entries({
    INVALID_EMAIL: ['VALIDATION', 400, 'This does not look like an email address.', EMAIL],
    INVALID_NAME: ['VALIDATION', 400, 'Enter your name as people know you.', NAME],
    EMAIL_CODE_INVALID: ['SIGN_IN_CODE_INVALID', 400, 'This code is not right. Check the email.'],
    EMAIL_LINK_PENDING: [
      'SIGN_IN_LINK_PENDING',
      409,
      'Open the link in the email first, or type the code from it.',
    ],
    NO_ACCOUNT: noAccount(),
    // Older maker services send this instead of NO_ACCOUNT.
    NAME_REQUIRED: noAccount(),
    EMAIL_SIGN_IN_INVALID: ['SIGN_IN_EXPIRED', 410, SIGN_IN_EXPIRED_MESSAGE],
    PASSWORD_TOO_SHORT: [
      'VALIDATION',
      400,
      'This password is too short. Choose a longer one.',
      PASSWORD,
    ],
    PASSWORD_TOO_LONG: [
      'VALIDATION',
      400,
      'This password is too long. Choose a shorter one.',
      PASSWORD,
    ],
    COMPANY_EMAIL_NO_PASSWORD: [
      'SIGN_IN_COMPANY_EMAIL',
      400,
      'Company addresses sign in with a code, not with a password.',
      EMAIL,
    ],
    ACCOUNT_EXISTS: [
      'SIGN_IN_ACCOUNT_EXISTS',
      409,
      'There is an account with this address already. Sign in to it.',
      EMAIL,
    ],
    INVALID_CREDENTIALS: [
      'SIGN_IN_PASSWORD_INVALID',
      401,
      'This password does not match this address.',
      PASSWORD,
    ],
    NO_PASSWORD: [
      'SIGN_IN_NO_PASSWORD',
      409,
      'This account has no password yet. Sign in with a code.',
      PASSWORD,
    ],
  }),
)

function noAccount(): Row {
  return ['SIGN_IN_NO_ACCOUNT', 404, 'There is no account with this address.', EMAIL]
}

/** The error that the page gets for a refused step of the sign-in. */
const refusal = (
  code: ErrorCode,
  status: number,
  message: string,
  details: Details = {},
): { ok: false; error: EmailSignInRefusal } => ({
  ok: false,
  error: { code, status, message, details },
})

export const unavailable = (message = UNREACHABLE_MESSAGE) =>
  refusal('UPSTREAM_UNAVAILABLE', 503, message, { retryable: true })
/** For a problem on this computer, such as a full disk. `message` says which. */
export const notKept = (message: string) => refusal('INTERNAL', 500, message, { retryable: true })
/** For a code that the maker may have accepted, after which it no longer works. */
export const answerLost = () =>
  refusal('SIGN_IN_EXPIRED', 410, ANSWER_LOST_MESSAGE, { answerLost: true })
export const expired = () => refusal('SIGN_IN_EXPIRED', 410, SIGN_IN_EXPIRED_MESSAGE)
export const suspended = () => refusal('UPSTREAM_REJECTED', 403, SUSPENDED_MESSAGE)

/** Turns a failed call to the maker into a refusal that the page can show. */
export function emailRefusal(error: unknown) {
  if (!isZorvelApiError(error)) return unavailable()
  if (error.code === 'BAD_USER_INPUT') return inputRefusal(error)
  if (error.code === 'FORBIDDEN' && error.reason === 'USER_SUSPENDED') return suspended()
  if (error.code === 'RATE_LIMITED') {
    return refusal('RATE_LIMITED', 429, 'Too many attempts. Wait a minute and try again.')
  }
  if (error.retryable || error.code === 'PARSE' || error.code === 'NETWORK') return unavailable()
  return refusal('UPSTREAM_REJECTED', 401, error.message || REFUSED_MESSAGE)
}

function inputRefusal({ reason, message, details }: ZorvelApiError) {
  const row = INPUT_REFUSALS.get(reason)
  if (!row) return refusal('VALIDATION', 400, message || REFUSED_MESSAGE)
  const answer = refusal(...row)
  if (reason === 'EMAIL_CODE_INVALID') {
    const { attempts_left: left } = details
    answer.error.details = { attemptsLeft: typeof left === 'number' ? left : null }
  }
  if (reason === 'NO_PASSWORD') {
    const kind = details.kind === 'company' ? 'company' : 'personal'
    answer.error.details = { field: 'password', google: details.google === true, kind }
  }
  return answer
}
