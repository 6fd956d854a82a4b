import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { analyticsConfigFromEnv, NO_ANALYTICS } from '../analytics-config.ts'
import { call, onApiError } from '../transport/call.ts'
import { getTransport } from '../transport/transport.ts'
import { listenForFailures } from './failures.ts'
import { configureAnalytics, sendEventsTo, track, trackFailure } from './track.ts'
import type { EventClient } from './unsent-events.ts'

const STORAGE_KEY = 'marketing-plivan:panel-unsent'
const capture = vi.fn<EventClient['capture']>()
const sent = () => capture.mock.calls.map(([name, properties]) => ({ name, ...properties }))
/** Starts analytics as a page does. */
const start = () =>
  configureAnalytics(
    analyticsConfigFromEnv({ ZORVEL_PANEL_KEY: ' key ' }, { client: 'desktop', version: '1.2.3' }),
  )

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-03-02T09:00:00Z') })
  localStorage.clear()
  capture.mockReset()
  start()
})
afterEach(() => {
  configureAnalytics(NO_ANALYTICS)
  vi.useRealTimers()
})

test('a failed request is reported once, with its route and without its address', async () => {
  const stop = listenForFailures()
  const heard = vi.fn<(failure: unknown) => void>()
  const stopHearing = onApiError(heard)
  sendEventsTo({ capture })
  installServer(() => refusal(404, 'NOT_FOUND', 'No such chat'))

  const failure: unknown = await call('/api/tickets/secret').catch((error: unknown) => error)
  expect(heard).toHaveBeenCalledExactlyOnceWith(failure)
  dispatchEvent(
    new PromiseRejectionEvent('unhandledrejection', {
      promise: Promise.resolve(),
      reason: failure,
    }),
  )
  expect(sent()).toEqual([
    expect.objectContaining({
      name: 'api_request_failed',
      method: 'GET',
      route_template: '/api/tickets/:id',
      status: 404,
      error_code: 'NOT_FOUND',
      retryable: false,
    }),
  ])
  stop()
  stopHearing()
})

test('an aborted request is not reported', async () => {
  sendEventsTo({ capture })
  installServer(() => refusal(500, 'INTERNAL'))
  const signal = AbortSignal.abort()
  await expect(getTransport().request('/api/brand', { signal })).rejects.toThrow('aborted')
  expect(capture).not.toHaveBeenCalled()
})

test('events wait for the client and carry their own time and page', () => {
  const here = location.href
  track('early')
  vi.advanceTimersByTime(4 * 60_000)
  location.hash = '/library'
  track('late')
  vi.advanceTimersByTime(2 * 60_000)
  sendEventsTo({ capture })

  // The first event is six minutes old, so it is sent without a time.
  expect(capture.mock.calls[0]).toHaveLength(2)
  expect(capture.mock.calls[1]?.[2]).toEqual({ timestamp: new Date('2026-03-02T09:04:00Z') })
  expect(sent()).toMatchObject([
    { name: 'early', path: '/', client: 'desktop', release: '1.2.3', signed_in: false },
    { name: 'late', path: '/library' },
  ])
  history.replaceState(null, '', here)
})

test('the last 50 events are kept when the window closes, and each is sent once', () => {
  for (let count = 1; count <= 60; count++) track(`event_${count}`)
  dispatchEvent(new PageTransitionEvent('pagehide'))
  vi.advanceTimersByTime(60_000)
  start()
  sendEventsTo({ capture })
  expect(sent()).toHaveLength(50)
  expect(sent()[0]?.name).toBe('event_11')
  expect(localStorage.getItem(STORAGE_KEY)).toBeNull()
})

test('after ten reports of one failure, a different failure is still reported', () => {
  const flood = Array.from({ length: 20 }, () => trackFailure('flooded'))
  expect(flood.filter(Boolean)).toHaveLength(10)
  expect(trackFailure('another')).toBe(true)
  vi.advanceTimersByTime(60_000)
  expect(trackFailure('flooded')).toBe(true)
})

test('errors of the analytics client do not reach the code that reports an event', () => {
  const log = vi.spyOn(console, 'info').mockImplementation(() => {})
  capture.mockImplementation(() => {
    throw new Error('Out of order')
  })
  track('early')
  expect(() => sendEventsTo({ capture })).not.toThrow()
  expect(() => track('late')).not.toThrow()
  expect(log).toHaveBeenCalledTimes(2)
})
