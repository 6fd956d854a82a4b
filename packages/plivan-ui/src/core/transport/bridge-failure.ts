import { type EmailSignInAnswer, NOT_SENT } from '@plivan/contract/bridge.ts'
import { codeForStatus, isErrorCode } from '@plivan/contract/error-codes.ts'
import { isAbortError } from '../errors/abort.ts'
import { errorMessage, PlivanApiError } from '../errors/api-error.ts'

/** Pass this to `catch` when a failure means that the server did not answer. */
export const unreachable =
  (fallback: string) =>
  (error: unknown): never => {
    if (isAbortError(error)) throw error
    const isNotSent = error instanceof Error && 'code' in error && error.code === NOT_SENT
    throw new PlivanApiError(
      'UPSTREAM_UNAVAILABLE',
      0,
      errorMessage(error, fallback),
      isNotSent ? { notSent: true } : undefined,
    )
  }

/** Pass this to `catch` when the operator's computer failed, not the server. */
export const localFailure =
  (fallback: string) =>
  (error: unknown): never => {
    throw new Error(errorMessage(error, fallback), { cause: error })
  }

/** Pass this to `catch` of a download. The error message contains the HTTP status as text. */
export function downloadError(error: unknown): never {
  if (isAbortError(error)) throw error
  const text = errorMessage(error, 'Download failed')
  const status = Number(/HTTP (\d{3})/.exec(text)?.[1] ?? 0)
  throw new PlivanApiError(codeForStatus(status), status, text)
}

/** Returns the value of an email sign-in step. Refusals arrive as answers and are thrown here. */
export async function emailResult<Value>(
  step: Promise<EmailSignInAnswer<Value>>,
  fallback: string,
) {
  const answer = await step.catch(unreachable(fallback))
  if (answer.ok) return answer.value
  const { code, status, message, details } = answer.error
  throw new PlivanApiError(
    isErrorCode(code) ? code : codeForStatus(status),
    status,
    message,
    details,
  )
}
