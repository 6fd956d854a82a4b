import type { EmailSignInAnswer } from '@plivan/contract/bridge.ts'
import { codeForStatus, isErrorCode } from '@plivan/contract/error-codes.ts'
import { isAbortError } from '../errors/abort.ts'
import { errorMessage, PlivanApiError } from '../errors/api-error.ts'

/** For `catch`: no answer came from the main process, or none from the server behind it. */
export const unreachable =
  (fallback: string) =>
  (error: unknown): never => {
    if (isAbortError(error)) throw error
    throw new PlivanApiError('UPSTREAM_UNAVAILABLE', 0, errorMessage(error, fallback))
  }

/** For `catch`: what failed is the operator's computer, so no code belongs to it. */
export const localFailure =
  (fallback: string) =>
  (error: unknown): never => {
    throw new Error(errorMessage(error, fallback), { cause: error })
  }

/** For `catch`: downloads name the server's status only in their sentence. */
export function downloadFailure(error: unknown): never {
  if (isAbortError(error)) throw error
  const text = errorMessage(error, 'Download failed')
  const status = Number(/HTTP (\d{3})/.exec(text)?.[1] ?? 0)
  throw new PlivanApiError(codeForStatus(status), status, text)
}

/** The value of an e-mail sign-in step, whose refusals come as answers. */
export async function emailValue<Value>(step: Promise<EmailSignInAnswer<Value>>, fallback: string) {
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
