import { expect, test } from 'vitest'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { eventOf, sessionOf } from '../../testing/records.ts'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { creditsAdapter } from './credits.ts'

const SESSION = sessionOf('ada')

test.each([
  ['the event stream begins', () => usePlivan.setState({ boardLoaded: true })],
  ['events were missed', () => usePlivan.setState(({ resyncs }) => ({ resyncs: resyncs + 1 }))],
  [
    'a run begins',
    () => usePlivan.setState({ recentEvents: [eventOf(1, 'execution.started', 'a')] }),
  ],
  ['the plan changes', () => usePlivan.setState({ session: { ...SESSION, plan: 'plivan' } })],
])('the credits are read again when %s', async (_, happen) => {
  usePlivan.setState({ session: SESSION })
  let balance = 500
  installServer(() => answer({ source: 'zorvel', balance, rows: [] }))
  const adapter = creditsAdapter.get()
  await adapter.refresh()
  balance = 90
  happen()
  await expect.poll(() => adapter.getSnapshot().balance).toBe(90)
})
