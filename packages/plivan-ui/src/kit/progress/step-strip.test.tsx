import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import type { Step } from './step-strip-state.ts'
import { StepsStrip } from './step-strip.tsx'

const steps: Step[] = [
  { label: 'Read' },
  { label: 'Ask', hint: 'Which candle?' },
  { label: 'Draw' },
]
const asking = steps.map((step, index): Step =>
  index === 1 ? { ...step, state: 'waiting' } : step,
)

test.each([
  ['wizard', steps, 1, ['done', 'current', 'todo']],
  ['wizard', steps, undefined, ['todo', 'todo', 'todo']],
  ['flow', asking, 1, ['done', 'current', 'todo']],
  ['flow', steps, 3, ['done', 'done', 'done']],
  ['plan', steps, undefined, [null, null, null]],
  ['plan', steps, 1, ['done', 'current', 'todo']],
  ['plan', asking, 1, ['done', 'waiting', 'todo']],
  ['plan', asking, 0, ['current', 'todo', 'todo']],
  ['plan', asking, 3, ['done', 'done', 'done']],
] as const)('a "%s" strip marks the state of each step', async (variant, list, current, states) => {
  const screen = await render(
    <StepsStrip variant={variant} steps={[...list]} current={current} aria-label="Steps" />,
  )
  const items = screen.getByRole('listitem').elements()
  expect(items.map((item) => item.getAttribute('data-state'))).toEqual(states)
  const marked = items.filter((item) => item.getAttribute('aria-current') === 'step')
  expect(marked).toEqual(
    items.filter((item) => /current|waiting/.test(item.getAttribute('data-state') ?? '')),
  )
})

test('a step that waits for an answer shows no spinner', async () => {
  const { container } = await render(<StepsStrip variant="plan" steps={asking} current={1} />)
  expect(container.querySelector('[data-slot="spinner"]')).toBeNull()
  expect(container.querySelector('[data-icon="help"]')).not.toBeNull()
})
