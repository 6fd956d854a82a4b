import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { usdShort } from '../../../lib/figures.ts'
import { addHeldChange, useHeldChanges } from '../../../work/answers/held-changes.ts'
import { campaigns } from '../../entry/campaigns.ts'
import { OPERATIONS_COPY } from '../../operations/operations-copy.ts'
import { BudgetCell } from './budget-cell.tsx'

const cell = (budget: number) => (
  <BudgetCell campaign={{ id: 'krus', name: 'Krus', budget }} currency="DKK" />
)

const keep = (rule: 'budget' | 'campaign', what: string) =>
  addHeldChange({ hold: { rule, changeHash: rule }, what, again: async () => ({ ok: true }) })

test('a held campaign or budget stops waiting once an approver has made the change', async () => {
  keep('campaign', OPERATIONS_COPY.campaign.what('Krus'))
  keep('budget', OPERATIONS_COPY.budget.what('Krus', usdShort(500, 'DKK')))
  const { rerender } = await render(cell(200))
  const waiting = () => useHeldChanges.getState().changes.map(({ hold }) => hold.rule)
  await expect.poll(waiting).toEqual(['budget'])
  await rerender(cell(500))
  await expect.poll(waiting).toEqual([])
})

test('a typed amount replaces the budget that was shown, not a newer one', async () => {
  const change = vi.spyOn(campaigns(), 'setBudget').mockResolvedValue({ ok: true })
  const { rerender } = await render(cell(200))
  await page.getByRole('button').click()
  await rerender(cell(500))
  await userEvent.keyboard('300{Enter}')
  expect(change).toHaveBeenCalledWith('krus', 300, 200)
})
