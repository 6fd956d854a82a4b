import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'
import { dollarWorth, orderWorth, USUAL_ORDER } from '../../campaigns/entry/dollar-worth.ts'

/** By what the rules judge an ad of a shop whose orders come to `USUAL_ORDER`. */
export const THRESHOLDS = {
  /** Meta and the shop agree when their counts differ by no more than this share. */
  agreementBand: 0.25,
  /** Sales for each unit of money that a good ad brings back. */
  roasTarget: 2,
  /** Below this cost a sale an ad sells cheaply. */
  cpaCeiling: 18,
  /** The highest cost a sale that is accepted while no cheaper ad waits. */
  cpaFallback: 28,
  /** The share of the ads that sell well which count as the account's winners, in percent. */
  winnerTopPercent: 25,
  winnerMinSpend: 100,
  /** From here on a winner has proven itself at scale. */
  atScaleMinSpend: 1000,
  /** How many times the next ad's return a standout must reach. */
  scaleRoasMultiplier: 1.5,
  /** What a live ad may spend before it is judged. */
  learningMinSpend: 50,
  /** With so many sales it is judged earlier. */
  significanceMinPurchases: 3,
  /** The smallest cut of a daily budget that is worth a proposal. */
  materialBudgetChangeUsd: 10,
  /** How many units of money stand for a dollar of the budget tiers and of what may happen alone. */
  dollar: 1,
}

export type Thresholds = typeof THRESHOLDS

const toCents = (amount: number) => Math.round(amount * 100) / 100

/** The same for the orders of an account, or undefined while nothing tells what its money is worth. */
export function thresholdsFor(account: Pick<MetaTree, 'ads' | 'currency'>, price?: number) {
  const dollar = dollarWorth(account)
  const order = orderWorth(account, price)
  if (!dollar || !order) return undefined
  const money = (amount: number) => Number(((amount * order) / USUAL_ORDER).toPrecision(2))
  return {
    ...THRESHOLDS,
    cpaCeiling: money(THRESHOLDS.cpaCeiling),
    // To the cent as Campaigns says it, where an ad sells well at half of what an order comes to.
    cpaFallback: toCents(toCents(order) / 2),
    winnerMinSpend: money(THRESHOLDS.winnerMinSpend),
    atScaleMinSpend: money(THRESHOLDS.atScaleMinSpend),
    learningMinSpend: money(THRESHOLDS.learningMinSpend),
    materialBudgetChangeUsd: money(THRESHOLDS.materialBudgetChangeUsd),
    dollar,
  }
}
