import { expect, test, vi } from 'vitest'
import { deferred } from '../../testing/deferred.ts'
import { PlivanApiError } from '../errors/api-error.ts'
import { NOTHING, resultOf } from './action-result.ts'
import { createOneAtATime } from './one-at-a-time.ts'

const hold = { rule: 'publish', changeHash: 'c1' }

test.each([
  ['a refusal', new PlivanApiError('CONFLICT', 409, 'Changed'), 'refused', 'Changed'],
  ['a hold', new PlivanApiError('FORBIDDEN', 403, 'Ask Mara', hold), 'held', 'Ask Mara'],
  ['no answer', new PlivanApiError('UPSTREAM_UNAVAILABLE', 0, 'Too slow'), 'unknown', 'Too slow'],
  [
    'a server that cannot be reached',
    new PlivanApiError('UPSTREAM_UNAVAILABLE', 0, 'Offline', { notSent: true }),
    'refused',
    'Offline',
  ],
  ['a refusal by Meta', new PlivanApiError('UPSTREAM_REJECTED', 502, 'No'), 'refused', 'No'],
  ['a fault of the page', new Error('Oh no'), 'refused', 'Oh no'],
])('the result of %s is $2', async (_, error, why, message) => {
  expect(await resultOf(Promise.reject(error))).toMatchObject({ ok: false, why, message })
})

test('an action that a sign-out has cancelled shows no message', async () => {
  const aborted = new DOMException('The request was aborted', 'AbortError')
  expect(await resultOf(Promise.reject(aborted))).toBe(NOTHING)
})

test('a double click runs an action once and does not block another chat', async () => {
  const { run } = createOneAtATime()
  const sent = deferred<string>()
  const send = vi.fn<() => Promise<string>>(() => sent.promise)
  const first = run('a', send)
  expect(await run('a', send)).toBe(NOTHING)
  expect(await run('b', async () => 'sent')).toBe('sent')
  expect(send).toHaveBeenCalledOnce()

  sent.reject(new Error('Refused'))
  await expect(first).rejects.toThrow('Refused')
  expect(await run('a', async () => 'again')).toBe('again')
})
