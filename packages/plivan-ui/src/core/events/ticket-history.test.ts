import { expect, test } from 'vitest'
import { eventOf } from '../../testing/records.ts'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { usePlivan } from '../store/plivan-store.ts'
import { MAX_RECENT_EVENTS } from './apply-events.ts'
import { eventFailure } from './event-failure.ts'
import { ACTIVITY_FLUSH_MS } from './event-times.ts'
import { keptHistory, readHistory } from './ticket-history.ts'
import { flushesNow } from './use-throttled-events.ts'

const eventsFrom = (first: number, count: number) =>
  Array.from({ length: count }, (_, at) => eventOf(first + at, 'agent.replied', 'a'))

test('a history is read page by page and kept while the live events continue it', async () => {
  const stored = eventsFrom(1, 401)
  installServer((request) => {
    const query = new URLSearchParams(request.split('?')[1])
    const after = Number(query.get('cursor'))
    return answer({
      events: stored.filter(({ id }) => id > after).slice(0, Number(query.get('limit'))),
    })
  })
  usePlivan.setState({ stream: 'open', cursor: 401 })
  expect(await readHistory('a')).toHaveLength(401)
  expect(keptHistory('a')).toHaveLength(401)

  usePlivan.setState({ recentEvents: eventsFrom(402, MAX_RECENT_EVENTS) })
  expect(keptHistory('a')).toBeNull()
  usePlivan.setState({ recentEvents: [] })
  expect(keptHistory('a')).toHaveLength(401)
  usePlivan.setState({ resyncs: 1 })
  expect(keptHistory('a')).toBeNull()
})

const shown = [eventOf(1, 'agent.asked'), eventOf(2, 'execution.progress')]
const quiet = eventOf(3, 'execution.progress')

test.each([
  ['quiet news soon after', [...shown, quiet], 10, false],
  ['quiet news after the pause', [...shown, quiet], ACTIVITY_FLUSH_MS, true],
  ['loud news', [...shown, eventOf(3, 'agent.replied')], 10, true],
  ['a list that was replaced', [quiet], 10, true],
])('%s', (_, events, passed, now) => {
  expect(flushesNow(events, { events: shown, at: 1000 }, 1000 + passed)).toBe(now)
})

test('a failure code that this version does not know is left out', () => {
  const payload = {
    failureCode: 'stopped',
    failureCause: 'newer',
    creditsNeeded: -1,
    creditsLeft: 0,
  }
  expect(eventFailure(eventOf(1, 'execution.failed', 'a', payload))).toEqual({
    failureCode: 'stopped',
    creditsLeft: 0,
  })
})
