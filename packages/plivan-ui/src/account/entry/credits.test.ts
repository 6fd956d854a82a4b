import { expect, test } from 'vitest'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { creditsAdapter } from './credits.ts'

test.each([
  ['the event stream begins', () => usePlivan.setState({ boardLoaded: true })],
  ['events were missed', () => usePlivan.setState(({ resyncs }) => ({ resyncs: resyncs + 1 }))],
])('the credits are read again when %s', async (_, happen) => {
  let balance = 500
  installServer(() => answer({ source: 'zorvel', balance, rows: [] }))
  const adapter = creditsAdapter.get()
  await adapter.refresh()
  balance = 90
  happen()
  await expect.poll(() => adapter.getSnapshot().balance).toBe(90)
})
