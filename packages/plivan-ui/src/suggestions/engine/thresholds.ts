import {
  GOOD_RETURN,
  minSpendToJudge,
  orderWorth,
  USUAL_ORDER,
} from '@plivan/contract/order-worth.ts'
import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'
import { dollarWorth } from '../../campaigns/entry/dollar-worth.ts'

/** The limits by which the rules judge ads, for a shop whose average order is `USUAL_ORDER`. */
export const THRESHOLDS = {
  /** Meta and the shop agree when their counts differ by no more than this share. */
  agreementBand: 0.25,
  /** The revenue that a good ad brings back for each unit of money spent. */
  roasTarget: GOOD_RETURN,
  /** An ad whose cost per sale is below this sells cheaply. */
  cpaCeiling: 18,
  /** The highest cost per sale that is accepted while no cheaper ad is waiting. */
  cpaFallback: 28,
  /** Of the ads that sell well, the percentage that counts as the account's winners. */
  winnerTopPercent: 25,
  winnerMinSpend: 100,
  /** A winner that has spent this much has proven itself at scale. */
  atScaleMinSpend: 1000,
  /** A standout's return must be at least this many times that of the next best ad. */
  scaleRoasMultiplier: 1.5,
  /** What a live ad may spend before it is judged. */
  learningMinSpend: minSpendToJudge(USUAL_ORDER),
  /** An ad with this many sales is judged even if it has spent less. */
  significanceMinPurchases: 3,
  /** The smallest cut of a daily budget that is worth a proposal. */
  materialBudgetChangeUsd: 10,
  /**
   * The value of one dollar in the account's currency. Converts the budget tiers and the autonomy
   * limit.
   */
  dollar: 1,
}

export type Thresholds = typeof THRESHOLDS

const toCents = (amount: number) => Math.round(amount * 100) / 100

/** Scales the thresholds to an account's orders. Undefined if the value of its currency is unknown. */
export function thresholdsFor(account: Pick<MetaTree, 'ads' | 'currency'>, price?: number) {
  const dollar = dollarWorth(account)
  const order = orderWorth(account, price)
  if (!dollar || !order) return undefined
  const money = (amount: number) => Number(((amount * order) / USUAL_ORDER).toPrecision(2))
  return {
    ...THRESHOLDS,
    cpaCeiling: money(THRESHOLDS.cpaCeiling),
    // Half the value of an order, rounded to the cent like the same limit in Campaigns.
    cpaFallback: toCents(toCents(order) / 2),
    winnerMinSpend: money(THRESHOLDS.winnerMinSpend),
    atScaleMinSpend: money(THRESHOLDS.atScaleMinSpend),
    learningMinSpend: minSpendToJudge(order),
    materialBudgetChangeUsd: money(THRESHOLDS.materialBudgetChangeUsd),
    dollar,
  }
}
