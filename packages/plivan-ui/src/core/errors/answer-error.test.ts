import { beforeEach, expect, test, vi } from 'vitest'
import { errorFromResponse } from './answer-error.ts'
import { errorDetails, errorMessage, isNetworkError, PlivanApiError } from './api-error.ts'

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
})

const WEB_PAGE = 'The server gave back a web page instead of an answer. Try again in a minute.'
const envelope = (code: string, message: string, details?: unknown) => ({
  error: { code, message, details },
})

test.each([
  [409, envelope('META_TOKEN_REJECTED', 'Reconnect Meta'), 'META_TOKEN_REJECTED', 'Reconnect Meta'],
  [409, envelope('NEWER_CODE', 'Not like this', { field: 'a' }), 'CONFLICT', 'Not like this'],
  [500, envelope('INTERNAL', ''), 'INTERNAL', 'HTTP 500'],
  [404, undefined, 'NOT_FOUND', 'HTTP 404'],
  [429, undefined, 'INTERNAL', 'HTTP 429'],
  [502, '\uFEFF\n <!DOCTYPE html><p>Bad gateway', 'UPSTREAM_UNAVAILABLE', WEB_PAGE],
  [413, 'too big', 'PAYLOAD_TOO_LARGE', 'That is too large for the server to take.'],
])('the error for status %i with %j', (status, body, code, message) => {
  expect(errorFromResponse(status, body)).toMatchObject({ status, code, message })
})

test('an answer that is a web page is marked, and its query is not logged', () => {
  const error = errorFromResponse(502, '<html>', '/api/brands?secret=1')
  expect(errorDetails(error)).toEqual({ webPage: true })
  expect(console.warn).toHaveBeenCalledWith(
    expect.any(String),
    expect.objectContaining({ where: '/api/brands' }),
  )
})

test('a copied failure is still recognised, and details must be an object', () => {
  const copy = Object.assign(new Error('Gone'), { name: 'PlivanApiError', status: 0 })
  expect(isNetworkError(copy)).toBe(true)
  expect(errorDetails(new PlivanApiError('VALIDATION', 400, 'No', ['a']))).toEqual({})
})

test.each([[new Error('')], [''], [7], [null]])(
  'the error %j has no message of its own',
  (failure) => {
    expect(errorMessage(failure, 'Not saved')).toBe('Not saved')
  },
)
