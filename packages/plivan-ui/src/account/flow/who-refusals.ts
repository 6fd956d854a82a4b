import type { SignUpRouting } from '@plivan/contract/records/account.ts'
import { errorCodeOf } from '../../core/analytics/track.ts'
import {
  errorDetails,
  errorMessage,
  isPlivanApiError,
  type PlivanApiError,
} from '../../core/errors/api-error.ts'
import { AUTH_COPY } from '../auth-copy.ts'

/** True if the session has ended. The gate notices this separately and shows the log-in. */
export const sessionEnded = (error: unknown) => isPlivanApiError(error) && error.status === 401

export function refusalMessage(error: unknown) {
  const words: Readonly<Record<string, string>> = AUTH_COPY.who.refused
  if (errorCodeOf(error) === 'UPSTREAM_UNAVAILABLE') return AUTH_COPY.unreachable
  return (isPlivanApiError(error) && words[error.code]) || errorMessage(error)
}

/** True if the server might accept a different work address. */
export const refusesAddress = (error: unknown) =>
  isPlivanApiError(error) && ['PERSONAL_EMAIL', 'ROLE_MAILBOX', 'VALIDATION'].includes(error.code)

const MOVING = ['WORK_EMAIL_PROOF_REQUIRED', 'COMPANY_EXISTS', 'NO_COMPANY_FOR_DOMAIN']

/** True when the company's state has changed, so that another step has to follow. */
export const isCompanyChange = (error: unknown): error is PlivanApiError =>
  isPlivanApiError(error) && MOVING.includes(error.code)

/** Derives the company's state from the refusal when the server cannot be asked again. */
export function routingAfter(error: PlivanApiError, held: SignUpRouting): SignUpRouting {
  const { company } = held
  if (error.code === 'WORK_EMAIL_PROOF_REQUIRED') return { ...held, company: null, workEmail: null }
  if (error.code === 'NO_COMPANY_FOR_DOMAIN') {
    return { ...held, company: company && { ...company, existing: false, member: false } }
  }
  const { companyName, domain } = errorDetails(error)
  return {
    ...held,
    company: {
      domain: company?.domain ?? (typeof domain === 'string' ? domain : ''),
      member: false,
      existing: true,
      name: typeof companyName === 'string' ? companyName : (company?.name ?? null),
    },
  }
}
