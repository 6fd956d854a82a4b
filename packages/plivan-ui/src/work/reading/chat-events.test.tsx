import { TicketRequestSchema } from '@plivan/contract/records/request.ts'
import { beforeEach, expect, test, vi } from 'vitest'
import { analyticsConfigFromEnv, NO_ANALYTICS } from '../../core/analytics-config.ts'
import { configureAnalytics, sendEventsTo } from '../../core/analytics/track.ts'
import type { EventClient } from '../../core/analytics/unsent-events.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { snapshotOf } from '../../testing/records.ts'
import {
  type GateDecision,
  reviewGateDecided,
  reviewGateViewed,
  taskEventDetails,
} from './chat-events.ts'

const AT = '2026-03-02T09:00:00Z'
const capture = vi.fn<EventClient['capture']>()

beforeEach(() => {
  capture.mockReset()
  const host = { client: 'desktop', version: '1' } as const
  configureAnalytics(analyticsConfigFromEnv({ ZORVEL_PANEL_KEY: 'key' }, host))
  sendEventsTo({ capture })
  return () => configureAnalytics(NO_ANALYTICS)
})

/** Shows a chat in its nth round. */
function openRound(revision: number) {
  const request = TicketRequestSchema.parse({
    id: `r${revision}`,
    ticketId: 'a',
    revision,
    kind: 'followup',
    text: '',
    attachmentIds: [],
    answers: {},
    analysisState: 'ready',
    analysisError: null,
    analysisRevision: 0,
    createdAt: AT,
    updatedAt: AT,
  })
  usePlivan.setState({ snapshots: { a: { ...snapshotOf('a'), requests: [request] } } })
}

test('a viewed review is reported once for each version of each round', () => {
  const view = (version: number) =>
    reviewGateViewed({
      ticketId: 'a',
      step: 'video',
      isKeyFrames: false,
      pendingCount: 2,
      failedCount: 0,
      version,
    })
  openRound(1)
  for (const version of [3, 3, 2, 4]) view(version)
  openRound(2)
  view(1)
  expect(capture.mock.calls.map(([, { version }]) => version)).toEqual([3, 4, 1])
  expect(taskEventDetails('a')).toEqual({
    ticket_id: 'a',
    ticket_kind: 'none',
    task_state: 'todo',
    round: 2,
  })
})

test('a verdict is reported once, with a reason only when it was refused', () => {
  const decision: GateDecision = {
    surface: 'task',
    verdict: 'approve',
    press: 'approve',
    variantsCount: 1,
    declineReason: null,
    noteLength: 0,
    pinsCount: 0,
  }
  reviewGateDecided(decision, false, 'REVISION_CONFLICT')
  reviewGateDecided(decision, true)
  reviewGateDecided({ ...decision }, true, 'REVISION_CONFLICT')
  const kinds = capture.mock.calls.map(([, { success, error_kind }]) => [success, error_kind])
  expect(kinds).toEqual([
    [false, 'REVISION_CONFLICT'],
    [true, undefined],
  ])
})
