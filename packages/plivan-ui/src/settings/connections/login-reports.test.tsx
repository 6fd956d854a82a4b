import { expect, test, vi } from 'vitest'
import { analyticsConfigFromEnv, NO_ANALYTICS } from '../../core/analytics-config.ts'
import { configureAnalytics, sendEventsTo } from '../../core/analytics/track.ts'
import type { EventClient } from '../../core/analytics/unsent-events.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { loginRefused, saveChoice } from './meta-login.ts'

const capture = vi.fn<EventClient['capture']>()
const reported = () =>
  capture.mock.calls.flatMap(([name, { stage, reason }]) =>
    name === 'connection_flow_failed' ? [[stage, reason]] : [],
  )

test('only a failed login is reported, and only with a known reason', async () => {
  const host = { client: 'desktop', version: '1' } as const
  configureAnalytics(analyticsConfigFromEnv({ ZORVEL_PANEL_KEY: 'key' }, host))
  sendEventsTo({ capture })
  const [before, now] = ['2026-03-01T00:00:00Z', '2026-03-02T00:00:00Z']
  let connection = { status: 'connected', source: 'login', connectedAt: before }
  installServer((request) => {
    if (request.startsWith('GET')) return answer({ connection })
    connection = { ...connection, connectedAt: now }
    return refusal(504, 'UPSTREAM_UNAVAILABLE')
  })
  const choice = { attempt: 'a', adAccountId: '1', pageId: '2' }
  expect(await saveChoice(choice, before)).toMatchObject({ connectedAt: now })
  expect(reported()).toEqual([])

  await expect(saveChoice(choice, now)).rejects.toThrow('Refused')
  loginRefused({ kind: 'denied', reason: '' })
  loginRefused({ kind: 'error', reason: 'Temporarily unavailable' })
  loginRefused({ kind: 'error', reason: 'call 555 0100' })
  configureAnalytics(NO_ANALYTICS)
  expect(reported()).toEqual([
    ['select', undefined],
    ['facebook_denied', undefined],
    ['facebook_error', 'temporarily_unavailable'],
    ['facebook_error', 'other'],
  ])
})
