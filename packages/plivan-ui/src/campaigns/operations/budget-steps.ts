import type { MetaAdSet, MetaCampaign } from '@plivan/contract/records/meta-tree.ts'
import { moneyText } from '../../lib/figures.ts'
import type { BudgetStep } from '../entry/account-steps.ts'
import { META_DAILY_BUDGET_MAX } from '../entry/budget-limit.ts'
import { OPERATIONS_COPY } from './operations-copy.ts'

/** Why an amount cannot be a daily budget, or undefined. */
export function amountError(amount: number, currency?: string) {
  const { zero, tooLarge } = OPERATIONS_COPY.budget
  if (amount <= 0) return zero
  return amount > META_DAILY_BUDGET_MAX
    ? tooLarge(moneyText(META_DAILY_BUDGET_MAX, currency))
    : undefined
}

/** Ad sets that hold the budget share the new amount as they shared the old one. */
export function budgetSteps(
  { id, name, dailyBudget }: Pick<MetaCampaign, 'id' | 'name' | 'dailyBudget'>,
  adSets: readonly Pick<MetaAdSet, 'id' | 'name' | 'campaignId' | 'dailyBudget'>[],
  amount: number,
): BudgetStep[] {
  const kind = 'budget'
  if (dailyBudget !== null) return [{ kind, id, name, from: dailyBudget, to: amount }]
  const holders = adSets.flatMap((adSet) =>
    adSet.campaignId === id && adSet.dailyBudget ? [{ ...adSet, from: adSet.dailyBudget }] : [],
  )
  const whole = holders.reduce((sum, { from }) => sum + from, 0)
  let passed = 0
  let shared = 0
  return holders.map((holder) => {
    // In whole cents, and never more or less together than the new amount.
    passed += holder.from
    const cents = Math.round((amount * 100 * passed) / whole) - shared
    shared += cents
    return { kind, id: holder.id, name: holder.name, from: holder.from, to: cents / 100 }
  })
}
