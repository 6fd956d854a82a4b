import type { BudgetAsk, BudgetDirection } from '@plivan/contract/reading/budget-ask.ts'
import { roundToPayable } from '../../lib/figures.ts'

/** The new budget, or null when it depends on a current one that is unknown. */
export function budgetAfter(current: number, ask: BudgetAsk, currency?: string) {
  const toPay = (amount: number) => roundToPayable(amount, currency)
  if (ask.kind === 'to') return toPay(ask.amount)
  if (!(current > 0)) return null
  switch (ask.kind) {
    case 'by':
      return toPay(current + signOf(ask.direction) * ask.amount)
    case 'percent':
      return toPay(current * (1 + (signOf(ask.direction) * ask.percent) / 100))
    case 'quarter': {
      const more = current * 1.25
      // Rounding to a whole amount could lower a small budget.
      return Math.round(more) > current ? Math.round(more) : toPay(more)
    }
    case 'amount':
    case 'unclear':
      return null
  }
}

const signOf = (direction: BudgetDirection) => (direction === 'up' ? 1 : -1)
