import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'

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
  /** How many units of money a dollar of the budget tiers is. */
  tierUnit: 1,
}

export type Thresholds = typeof THRESHOLDS

/** Twice what a sale may cost at most. */
const USUAL_ORDER = THRESHOLDS.cpaFallback * THRESHOLDS.roasTarget

/** Of these a unit is worth about as much as a dollar, so that a shop without sales can be judged. */
const LIKE_DOLLARS = new Set(['USD', 'EUR', 'GBP', 'CHF', 'CAD', 'AUD', 'NZD', 'SGD'])

/** The same for the orders of an account, or undefined while nothing tells what its money is worth. */
export function thresholdsFor({ ads, currency }: Pick<MetaTree, 'ads' | 'currency'>) {
  const sumOf = (field: 'purchases' | 'purchaseValue') =>
    ads.reduce((sum, { metrics }) => sum + metrics[field], 0)
  const [orders, sales] = [sumOf('purchases'), sumOf('purchaseValue')]
  if (orders === 0 || sales === 0) return LIKE_DOLLARS.has(currency) ? THRESHOLDS : undefined
  const times = sales / orders / USUAL_ORDER
  const money = (amount: number) => Number((amount * times).toPrecision(2))
  return {
    ...THRESHOLDS,
    cpaCeiling: money(THRESHOLDS.cpaCeiling),
    cpaFallback: money(THRESHOLDS.cpaFallback),
    winnerMinSpend: money(THRESHOLDS.winnerMinSpend),
    atScaleMinSpend: money(THRESHOLDS.atScaleMinSpend),
    learningMinSpend: money(THRESHOLDS.learningMinSpend),
    materialBudgetChangeUsd: money(THRESHOLDS.materialBudgetChangeUsd),
    tierUnit: LIKE_DOLLARS.has(currency) ? 1 : money(1),
  }
}
