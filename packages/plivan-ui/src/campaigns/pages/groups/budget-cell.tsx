import { useEffect, useState } from 'react'
import { create } from 'zustand'
import { onSignOut } from '../../../core/sign-out.ts'
import { AmountCell } from '../../../kit/tables/amount-cell.tsx'
import { usdShort } from '../../../lib/figures.ts'
import { dropHeld } from '../../../work/answers/held-changes.ts'
import { showResult } from '../../../work/answers/show-result.ts'
import { CAMPAIGNS_COPY as COPY } from '../../campaigns-copy.ts'
import { campaigns } from '../../entry/campaigns.ts'
import { OPERATIONS_COPY } from '../../operations/operations-copy.ts'
import type { CampaignView } from '../../state/campaigns-data.ts'

/** By the campaign, the amounts on their way. They outlast a look at another page. */
const useSaving = create<Readonly<Record<string, number | undefined>>>(() => ({}))
onSignOut(() => useSaving.setState({}, true))

interface BudgetCellProps {
  campaign: Pick<CampaignView, 'id' | 'name' | 'budget'>
  currency: string
}

/** What a campaign may spend a day, changed in its place. */
export function BudgetCell({ campaign, currency }: BudgetCellProps) {
  const { id, name, budget } = campaign
  const saving = useSaving((amounts) => amounts[id])
  const setSaving = (amount?: number) => useSaving.setState({ [id]: amount })
  const [refusal, setRefusal] = useState<string>()
  const what = (amount: number) => OPERATIONS_COPY.budget.what(name, usdShort(amount, currency))
  // Whoever may approve a change may also have made it without being asked. Then nothing waits for it.
  const present = what(budget)
  useEffect(() => dropHeld({ what: present }), [present])
  useEffect(() => dropHeld({ what: OPERATIONS_COPY.campaign.what(name) }), [name])
  // One budget for the campaign's whole life has no daily amount.
  if (budget === 0) return COPY.none

  async function save(amount: number, from: number) {
    setSaving(amount)
    // Who typed it has seen this budget, and no newer one of a colleague.
    const change = () => campaigns().setBudget(id, amount, from)
    const result = await change()
    setSaving(undefined)
    // What waits for an approval has a notice of its own.
    const isRefused = !result.ok && result.why !== 'nothing' && result.why !== 'held'
    setRefusal(isRefused ? result.message : undefined)
    showResult(result, 'campaign_budget', {
      what: what(amount),
      again: change,
    })
  }

  return (
    <AmountCell
      label={COPY.budgetOf(name)}
      amount={budget}
      currency={currency}
      saving={saving}
      refusal={refusal}
      onSave={(amount, from) => void save(amount, from)}
    />
  )
}
