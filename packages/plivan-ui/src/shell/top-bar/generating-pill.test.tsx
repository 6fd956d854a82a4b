import { IDLE_EXECUTION } from '@plivan/contract/records/execution.ts'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { cardOf } from '../../testing/records.ts'
import { GeneratingPill } from './generating-pill.tsx'
import { pillParts } from './pill-parts.ts'

test.each([
  [400, ['generating', 'answer', 'review', 'failed']],
  [300, ['answer', 'review', 'failed']],
  [200, ['answer', 'failed']],
  [110, ['answer']],
  [90, []],
])('a pill %i px wide shows the counts %j', (room, said) => {
  const counts = { generating: 2, toAnswer: 6, toReview: 4, failed: 2 }
  expect(
    pillParts(counts, room)
      .filter(({ fits }) => fits)
      .map(({ id }) => id),
  ).toEqual(said)
})

test('the pill never takes more room than it has', async () => {
  usePlivan.setState({
    tickets: {
      a: cardOf('a', { execution: { ...IDLE_EXECUTION, status: 'running' } }),
      b: cardOf('b', { needsInput: true }),
    },
  })
  const screen = await render(<GeneratingPill />)
  const place = screen.container
  const pill = screen.getByRole('button', { name: '1 generating 1 to answer' })
  for (let width = 240; width >= 115; width -= 3) {
    place.style.width = `${width}px`
    await expect.poll(() => pill.element().clientWidth).toBeLessThanOrEqual(width)
  }
})
