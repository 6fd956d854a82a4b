import type { ReactNode } from 'react'
import { BudgetField } from '../../../campaigns/entry/budget-field.tsx'
import { BudgetNote } from '../../../campaigns/entry/budget-note.tsx'
import { useCampaigns } from '../../../campaigns/entry/campaigns.ts'
import { Chips } from '../../../kit/fields/chip.tsx'
import { usdShort } from '../../../lib/figures.ts'
import { HintChip } from '../frame/hint-chip.tsx'
import { StepForm } from '../frame/step-form.tsx'
import { missionsCopy } from '../missions-copy.ts'
import { type AdsState, budgetDollars } from './ads-state.ts'

const COPY = missionsCopy.ads

/** The daily budgets that shops usually start with. */
const USUAL_AMOUNTS = [10, 20, 40, 80]

interface BudgetStepProps {
  state: AdsState
  onChange: (budget: string) => void
  notice: ReactNode
  foot: ReactNode
}

export function BudgetStep({ state, onChange, notice, foot }: BudgetStepProps) {
  const { data } = useCampaigns()
  const dailyBudget = budgetDollars(state)
  return (
    <StepForm title={COPY.howMuch} sub={COPY.howMuchSub} notice={notice} foot={foot}>
      <Chips role="group" aria-label={COPY.amounts}>
        {USUAL_AMOUNTS.map((amount) => (
          <HintChip
            key={amount}
            label={usdShort(amount, data?.currency)}
            selected={dailyBudget === amount}
            onSelect={() => onChange(String(amount))}
          />
        ))}
      </Chips>
      <BudgetField
        value={state.budget}
        onChange={onChange}
        currency={data?.currency}
        checked={false}
        className="w-53"
      />
      <BudgetNote dailyBudget={dailyBudget} data={data} />
    </StepForm>
  )
}
