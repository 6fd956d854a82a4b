import type { ErrorCode } from '@plivan/contract/error-codes.ts'

/** What every failed call throws. */
export class PlivanApiError extends Error {
  override readonly name = 'PlivanApiError'
  readonly code: ErrorCode
  /** The HTTP status; 0 when no answer came. */
  readonly status: number
  readonly details: unknown

  constructor(code: ErrorCode, status: number, message: string, details?: unknown) {
    super(message)
    this.code = code
    this.status = status
    this.details = details
  }
}

/** Also true for a failure that lost its class by being copied. */
export const isPlivanApiError = (value: unknown): value is PlivanApiError =>
  value instanceof Error && value.name === 'PlivanApiError'

export function errorDetails(value: unknown): Record<string, unknown> {
  const details = isPlivanApiError(value) ? value.details : undefined
  return typeof details === 'object' && !Array.isArray(details) ? { ...details } : {}
}

export const isNetworkError = (value: unknown) => isPlivanApiError(value) && value.status === 0

/** The server, or something in front of it, answered with a web page. */
export const isWebPageAnswer = (value: unknown) => errorDetails(value).webPage === true

/** The words in which the operator reads a failure. */
export function errorMessage(value: unknown, fallback = 'Something went wrong.') {
  const text = value instanceof Error ? value.message : value
  return typeof text === 'string' && text ? text : fallback
}
