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

/**
 * The amounts that are being saved, by campaign id. Kept outside the cell, so that they survive
 * when the page is left.
 */
const useSaving = create<Readonly<Record<string, number | undefined>>>(() => ({}))
onSignOut(() => useSaving.setState({}, true))

interface BudgetCellProps {
  campaign: Pick<CampaignView, 'id' | 'name' | 'budget'>
  currency: string
}

/** A campaign's daily budget, which can be edited in the table. */
export function BudgetCell({ campaign, currency }: BudgetCellProps) {
  const { id, name, budget } = campaign
  const saving = useSaving((amounts) => amounts[id])
  const setSaving = (amount?: number) => useSaving.setState({ [id]: amount })
  const [refusal, setRefusal] = useState<string>()
  const what = (amount: number) => OPERATIONS_COPY.budget.what(name, usdShort(amount, currency))
  // Drops a held change if the account already has it: a member with the right to approve it may
  // have made the same change directly.
  const present = what(budget)
  useEffect(() => dropHeld({ what: present }), [present])
  useEffect(() => dropHeld({ what: OPERATIONS_COPY.campaign.what(name) }), [name])
  // A campaign with a lifetime budget has no daily amount.
  if (budget === 0) return COPY.none

  async function save(amount: number, from: number) {
    setSaving(amount)
    // `from` is the budget that the operator saw while typing, not a colleague's newer one.
    const change = () => campaigns().setBudget(id, amount, from)
    const result = await change()
    setSaving(undefined)
    // A change that waits for an approval has its own notice.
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
