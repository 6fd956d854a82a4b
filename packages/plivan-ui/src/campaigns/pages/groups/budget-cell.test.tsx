import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { usdShort } from '../../../lib/figures.ts'
import { keepHeld, useHeldChanges } from '../../../work/answers/held-changes.ts'
import { campaigns } from '../../entry/campaigns.ts'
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

test('an amount was typed over the budget that stood there, not over a newer one', async () => {
  const change = vi.spyOn(campaigns(), 'setBudget').mockResolvedValue({ ok: true })
  const { rerender } = await render(cell(200))
  await page.getByRole('button').click()
  await rerender(cell(500))
  await userEvent.keyboard('300{Enter}')
  expect(change).toHaveBeenCalledWith('krus', 300, 200)
})
