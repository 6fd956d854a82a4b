import type { ErrorCode } from '@plivan/contract/error-codes.ts'
import { readLeniently } from '@plivan/contract/read-leniently.ts'
import type { z } from 'zod'

/** Every failed call to the server throws this error. */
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

/** Also recognises a copied error, which has lost its class. */
export const isPlivanApiError = (value: unknown): value is PlivanApiError =>
  value instanceof Error && value.name === 'PlivanApiError'

export function errorDetails(value: unknown): Record<string, unknown> {
  const details = isPlivanApiError(value) ? value.details : undefined
  return typeof details === 'object' && !Array.isArray(details) ? { ...details } : {}
}

/** The server handled the request, but its answer could not be read. */
export const isUnreadableAnswer = (value: unknown): value is PlivanApiError =>
  isPlivanApiError(value) && value.status >= 200 && value.status < 300

/** The details that a refusal carries besides its message. Null if they do not fit the schema. */
export const refusalDetails = <Schema extends z.ZodType>(schema: Schema, error: unknown) =>
  readLeniently(schema, errorDetails(error))?.data ?? null

/** The server does not have the requested record. */
export const isNotFound = (value: unknown) => isPlivanApiError(value) && value.status === 404

export const isNetworkError = (value: unknown) => isPlivanApiError(value) && value.status === 0

/** The server received too many requests, so an immediate retry would make it worse. */
export const isRateLimited = (value: unknown) => isPlivanApiError(value) && value.status === 429

/** The server refused the request and would refuse it again. */
export const isRefusal = (value: unknown) =>
  isPlivanApiError(value) &&
  value.status >= 400 &&
  value.status < 500 &&
  value.status !== 408 &&
  !isRateLimited(value)

/** No connection was made, so the request cannot have changed anything. */
export const isNotSent = (value: unknown) => errorDetails(value).notSent === true

/** A gateway or the server answered with a web page instead of JSON. */
export const isWebPageAnswer = (value: unknown) => errorDetails(value).webPage === true

/** Returns the error message to show to the operator. */
export function errorMessage(value: unknown, fallback = 'Something went wrong.') {
  const text = value instanceof Error ? value.message : value
  return typeof text === 'string' && text ? text : fallback
}

/** Converts a failed read to the fields that a store keeps. */
export const failureOf = (value: unknown) => ({
  error: errorMessage(value),
  errorCode: isPlivanApiError(value) ? value.code : undefined,
})
