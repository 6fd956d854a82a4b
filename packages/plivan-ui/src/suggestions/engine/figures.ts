import type { MetaMetrics } from '@plivan/contract/records/meta-tree.ts'
import { THRESHOLDS, type Thresholds } from './thresholds.ts'

/** What an ad sold, and at what cost. A rate that cannot be calculated is null. */
export interface SalesFigures {
  purchases: number
  revenue: number
  /** Ad spend per sale. */
  cpa: number | null
  /** Revenue per unit of money spent. */
  roas: number | null
}

/** The figures of an ad over some days. Meta and the shop each count its sales. */
export interface ReconciledMetrics extends SalesFigures {
  spend: number
  metaPurchases: number
  metaRevenue: number
  /** The shop's own count, or null when it has none. */
  internalPurchases: number | null
  internalRevenue: number | null
  /** True if the two counts differ too much to trust the higher one. */
  lowAgreement: boolean
  /** The figures calculated from the lower of the two counts. */
  conservative: SalesFigures
}

type Counts = Pick<
  ReconciledMetrics,
  'spend' | 'metaPurchases' | 'metaRevenue' | 'internalPurchases' | 'internalRevenue'
>

export function reconcileMetrics({
  agreementBand,
  ...counts
}: Counts & Pick<Thresholds, 'agreementBand'>): ReconciledMetrics {
  const { spend, metaPurchases, metaRevenue, internalPurchases, internalRevenue } = counts
  const purchases = Math.max(metaPurchases, internalPurchases ?? 0)
  const revenue = Math.max(metaRevenue, internalRevenue ?? 0)
  const apart = Math.abs(metaPurchases - (internalPurchases ?? metaPurchases))
  return {
    ...counts,
    ...sold(spend, purchases, revenue),
    lowAgreement: purchases > 0 && apart / purchases > agreementBand,
    conservative: sold(
      spend,
      Math.min(metaPurchases, internalPurchases ?? purchases),
      Math.min(metaRevenue, internalRevenue ?? revenue),
    ),
  }
}

const sold = (spend: number, purchases: number, revenue: number): SalesFigures => ({
  purchases,
  revenue,
  cpa: purchases > 0 ? spend / purchases : null,
  roas: spend > 0 ? revenue / spend : null,
})

export const metricsOf = (metrics: MetaMetrics, { agreementBand }: Thresholds = THRESHOLDS) =>
  reconcileMetrics({
    spend: metrics.spend,
    metaPurchases: metrics.metaPurchases ?? metrics.purchases,
    metaRevenue: metrics.metaPurchaseValue ?? metrics.purchaseValue,
    internalPurchases: metrics.firstPartyPurchases ?? null,
    internalRevenue: metrics.firstPartyPurchaseValue ?? null,
    agreementBand,
  })

const NO_COUNTS: Counts = {
  spend: 0,
  metaPurchases: 0,
  metaRevenue: 0,
  internalPurchases: null,
  internalRevenue: null,
}

/** The combined figures of two periods. */
export function sumMetrics(
  first: ReconciledMetrics | undefined,
  second: ReconciledMetrics | undefined,
  { agreementBand }: Thresholds = THRESHOLDS,
): ReconciledMetrics {
  if (!first || !second) {
    return first ?? second ?? reconcileMetrics({ ...NO_COUNTS, agreementBand })
  }
  const isCounted = (first.internalPurchases ?? second.internalPurchases) !== null
  const [one, other] = [shopCountOf(first), shopCountOf(second)]
  return reconcileMetrics({
    spend: first.spend + second.spend,
    metaPurchases: first.metaPurchases + second.metaPurchases,
    metaRevenue: first.metaRevenue + second.metaRevenue,
    internalPurchases: isCounted ? one.purchases + other.purchases : null,
    internalRevenue: isCounted ? one.revenue + other.revenue : null,
    agreementBand,
  })
}

/** Uses Meta's count for days that the shop has not counted. */
const shopCountOf = (counts: Counts) => ({
  purchases: counts.internalPurchases ?? counts.metaPurchases,
  revenue: counts.internalRevenue ?? counts.metaRevenue,
})

/**
 * The figures that decide whether an ad gets more money. If the counts of Meta and the shop differ
 * too much, the lower ones apply.
 */
export const effectiveForGates = (metrics: ReconciledMetrics): SalesFigures =>
  metrics.lowAgreement ? metrics.conservative : metrics
