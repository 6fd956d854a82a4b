import type { MetaAdSet, MetaCampaign } from '@plivan/contract/records/meta-tree.ts'
import { moneyText, roundToPayable } from '../../lib/figures.ts'
import type { BudgetStep } from '../entry/account-steps.ts'
import { dailyBudgetMax } from '../entry/budget-limit.ts'
import { OPERATIONS_COPY } from './operations-copy.ts'

/** Returns why an amount cannot be a daily budget, or undefined if it can. */
export function amountError(amount: number, currency?: string) {
  const { zero, tooLarge } = OPERATIONS_COPY.budget
  if (amount <= 0) return zero
  const most = dailyBudgetMax()
  return amount > most ? tooLarge(moneyText(most, currency)) : undefined
}

/**
 * If the ad sets have the budget, the new amount is split between them in the same proportions as
 * the old one.
 */
export function budgetSteps(
  { id, name, dailyBudget }: Pick<MetaCampaign, 'id' | 'name' | 'dailyBudget'>,
  adSets: readonly Pick<MetaAdSet, 'id' | 'name' | 'campaignId' | 'dailyBudget'>[],
  amount: number,
  currency?: string,
): BudgetStep[] {
  const kind = 'budget'
  const toPay = (money: number) => roundToPayable(money, currency)
  if (dailyBudget !== null) return [{ kind, id, name, from: dailyBudget, to: toPay(amount) }]
  const holders = adSets.flatMap((adSet) =>
    adSet.campaignId === id && adSet.dailyBudget ? [{ ...adSet, from: adSet.dailyBudget }] : [],
  )
  const whole = holders.reduce((sum, { from }) => sum + from, 0)
  let passed = 0
  let shared = 0
  return holders.map((holder) => {
    // Rounds the running total, so that the parts add up to the new amount.
    passed += holder.from
    const to = toPay(toPay((amount * passed) / whole) - shared)
    shared += to
    return { kind, id: holder.id, name: holder.name, from: holder.from, to }
  })
}
