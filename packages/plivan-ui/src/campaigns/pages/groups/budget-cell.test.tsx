import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { usdShort } from '../../../lib/figures.ts'
import { keepHeld, useHeldChanges } from '../../../work/answers/held-changes.ts'
import { OPERATIONS_COPY } from '../../operations/operations-copy.ts'
import { BudgetCell } from './budget-cell.tsx'

const cell = (budget: number) => (
  <BudgetCell campaign={{ id: 'krus', name: 'Krus', budget }} currency="DKK" />
)

test('a budget waits for no approval once an approver has set it', async () => {
  keepHeld({
    hold: { rule: 'budget', changeHash: 'raise' },
    what: OPERATIONS_COPY.budget.what('Krus', usdShort(500, 'DKK')),
    again: async () => ({ ok: true }),
  })
  const { rerender } = await render(cell(200))
  expect(useHeldChanges.getState().changes).toHaveLength(1)
  await rerender(cell(500))
  await expect.poll(() => useHeldChanges.getState().changes).toEqual([])
})
