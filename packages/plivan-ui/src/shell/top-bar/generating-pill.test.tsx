import { IDLE_EXECUTION } from '@plivan/contract/records/execution.ts'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { cardOf } from '../../testing/records.ts'
import { GeneratingPill } from './generating-pill.tsx'

test.each([
  [100, []],
  [190, ['generating']],
  [250, ['generating', 'to answer']],
])('with room for %i px the pill gives up words before counts', async (width, shown) => {
  usePlivan.setState({
    tickets: {
      a: cardOf('a', { execution: { ...IDLE_EXECUTION, status: 'running' } }),
      b: cardOf('b', { needsInput: true }),
    },
  })
  const screen = await render(
    <div style={{ display: 'flex', width }}>
      <GeneratingPill />
    </div>,
  )
  const pill = screen.getByRole('button').element()
  // What has no room goes to a line of its own.
  expect(pill.scrollHeight).toBe(pill.clientHeight)
  const hasRoom = (word: string) =>
    (screen.getByText(word).element().parentElement?.clientWidth ?? 0) > 0
  expect(['generating', 'to answer'].filter(hasRoom)).toEqual(shown)
})
