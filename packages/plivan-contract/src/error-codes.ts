import { z } from 'zod'
import { JsonSchema } from './records/shared.ts'

/** Why a call failed. The page and the server share these codes. */
export const ERROR_CODES = [
  'UNAUTHENTICATED',
  'FORBIDDEN',
  'NOT_FOUND',
  'REVISION_CONFLICT',
  'VALIDATION',
  'DUPLICATE',
  'CONFLICT',
  'CSRF',
  'PAYLOAD_TOO_LARGE',
  'UPSTREAM_UNAVAILABLE',
  'UPSTREAM_REJECTED',
  'INTERNAL',
  // Too many calls in the current time window. An immediate retry counts towards the limit as well.
  'RATE_LIMITED',

  // Sign-in by email
  'SIGN_IN_CODE_INVALID',
  'SIGN_IN_LINK_PENDING',
  // Older servers send this instead of SIGN_IN_NO_ACCOUNT.
  'SIGN_IN_NAME_REQUIRED',
  'SIGN_IN_EXPIRED',
  'NOT_CONFIGURED',

  // Work address and company of a new account
  'PERSONAL_EMAIL',
  'ROLE_MAILBOX',
  'WORK_EMAIL_CODE_INVALID',
  'WORK_EMAIL_EXPIRED',
  'WORK_EMAIL_PROOF_REQUIRED',
  'COMPANY_EXISTS',
  'NO_COMPANY_FOR_DOMAIN',
  'PLATFORM_LOCKED',
  'SEAT_LIMIT_REACHED',

  // Sign-in by password
  'SIGN_IN_ACCOUNT_EXISTS',
  'SIGN_IN_COMPANY_EMAIL',
  'SIGN_IN_PASSWORD_INVALID',
  'SIGN_IN_NO_PASSWORD',
  'SIGN_IN_RESET_INVALID',

  // The call would spend credits or publish, which needs an active paid plan.
  'PLAN_REQUIRED',
  'SIGN_IN_NO_ACCOUNT',
  // Meta refused the stored connection. The operator's session is fine, and a retry cannot help.
  'META_TOKEN_REJECTED',

  // Account settings
  'EMAIL_TAKEN',
  'EMAIL_CHANGE_CODE_INVALID',
  'EMAIL_CHANGE_EXPIRED',
  'PASSWORD_INCORRECT',
  'ACCOUNT_OWNS_COMPANY',
] as const

export type ErrorCode = (typeof ERROR_CODES)[number]

const known: ReadonlySet<unknown> = new Set(ERROR_CODES)

export const isErrorCode = (value: unknown): value is ErrorCode => known.has(value)

const CODE_BY_STATUS: Readonly<Record<number, ErrorCode>> = {
  0: 'UPSTREAM_UNAVAILABLE',
  400: 'VALIDATION',
  401: 'UNAUTHENTICATED',
  402: 'PLAN_REQUIRED',
  403: 'FORBIDDEN',
  404: 'NOT_FOUND',
  409: 'CONFLICT',
  413: 'PAYLOAD_TOO_LARGE',
  422: 'VALIDATION',
  502: 'UPSTREAM_UNAVAILABLE',
  503: 'UPSTREAM_UNAVAILABLE',
  504: 'UPSTREAM_UNAVAILABLE',
}

/** The code for an error response that contains none. Status 0 means that there was no response. */
export const codeForStatus = (status: number): ErrorCode => CODE_BY_STATUS[status] ?? 'INTERNAL'

/** The body of every error response of the server. */
export const ErrorEnvelopeSchema = z.object({
  error: z.object({
    code: z.enum(ERROR_CODES),
    message: z.string(),
    details: JsonSchema.optional(),
  }),
})

export type ErrorEnvelope = z.infer<typeof ErrorEnvelopeSchema>
