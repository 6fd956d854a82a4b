import { effectiveForGates, type ReconciledMetrics, type SalesFigures } from './figures.ts'
import type { CreativeSnapshot } from './snapshots.ts'
import { THRESHOLDS, type Thresholds } from './thresholds.ts'

type Rates = Pick<SalesFigures, 'cpa' | 'roas'>

/**
 * Whether an ad sells well enough to be turned on. With `usedFallback` it passes only because no
 * cheaper ad is waiting.
 */
export function economicsGate(
  metrics: ReconciledMetrics,
  cheaperWaits: boolean,
  { roasTarget, cpaCeiling, cpaFallback }: Thresholds = THRESHOLDS,
) {
  const { roas, cpa, purchases } = effectiveForGates(metrics)
  if (roas === null || roas < roasTarget || cpa === null)
    return { pass: false, usedFallback: false }
  if (cpa < cpaCeiling) return { pass: true, usedFallback: false }
  const pass = !cheaperWaits && cpa <= cpaFallback && purchases >= 1
  return { pass, usedFallback: pass }
}

/** Whether an ad sells no worse than the worst of the live ones. */
export function isCompetitive(candidate: Rates, live: readonly Rates[]) {
  if (live.length === 0) return true
  const { cpa, roas } = candidate
  if (cpa === null || roas === null) return false
  const costs = live.flatMap((ad) => ad.cpa ?? [])
  const returns = live.flatMap((ad) => ad.roas ?? [])
  return (
    (costs.length === 0 || cpa <= Math.max(...costs)) &&
    (returns.length === 0 || roas >= Math.min(...returns))
  )
}

/** The priority for turning on a paused ad: 1 is the highest, null means never. */
export function priorityTier(
  metrics: ReconciledMetrics,
  { roasTarget, cpaCeiling, cpaFallback }: Thresholds = THRESHOLDS,
): 1 | 2 | 3 | null {
  const { cpa, roas, purchases } = effectiveForGates(metrics)
  if (cpa === null || purchases < 1) return null
  if (cpa < cpaCeiling) return purchases >= 3 ? 1 : 2
  return cpa <= cpaFallback && roas !== null && roas >= roasTarget ? 3 : null
}

export interface Candidate {
  tier: number
  metrics: Rates
  adId: string
  creative: CreativeSnapshot
}

/** Sorts the best candidates first. */
const sortCandidates = <One extends Omit<Candidate, 'creative'>>(candidates: readonly One[]) =>
  candidates.toSorted(
    (a, b) =>
      a.tier - b.tier ||
      (b.metrics.roas ?? 0) - (a.metrics.roas ?? 0) ||
      (a.metrics.cpa ?? Infinity) - (b.metrics.cpa ?? Infinity) ||
      (a.adId < b.adId ? -1 : 1),
  )

/** Sorts ads by priority and leaves out those that must not be turned on. */
export const rankAds = (ads: readonly CreativeSnapshot[], thresholds: Thresholds) =>
  sortCandidates(
    ads.flatMap((creative): Candidate[] => {
      const tier = priorityTier(creative.lifetime, thresholds)
      const metrics = effectiveForGates(creative.lifetime)
      return tier === null ? [] : [{ tier, metrics, adId: creative.adId, creative }]
    }),
  ).map(({ creative }) => creative)

/** Whether an ad has enough spend or sales to be judged. */
export const isSignificant = (
  { spend, purchases }: ReconciledMetrics,
  { learningMinSpend, significanceMinPurchases }: Thresholds,
) => spend >= learningMinSpend || purchases >= significanceMinPurchases

/**
 * Returns why an ad must stop, or null. Uses the higher of Meta's and the shop's sales counts, so
 * that no ad is stopped because the shop could not match its orders.
 */
export function verdictOn(metrics: ReconciledMetrics, thresholds: Thresholds) {
  if (!isSignificant(metrics, thresholds)) return null
  if (metrics.cpa === null) return 'close'
  return metrics.cpa > thresholds.cpaFallback ? 'hard_line' : null
}

/** Whether an ad sells so cheaply and at such a good return that it is never stopped. */
export const isKeeper = (
  { cpa, roas }: SalesFigures,
  { cpaCeiling, roasTarget, scaleRoasMultiplier }: Thresholds,
) =>
  cpa !== null &&
  roas !== null &&
  // A sale of an expensive product may cost more if the return is far above the target.
  roas >= (cpa <= cpaCeiling ? roasTarget : roasTarget * scaleRoasMultiplier)

/** The paused ads that may be turned on during a day without sales, the best first. */
export function emergencyCandidates(
  paused: readonly CreativeSnapshot[],
  thresholds: Thresholds,
): CreativeSnapshot[] {
  const { roasTarget, cpaFallback } = thresholds
  const mayHelp = ({ status, lifetime }: CreativeSnapshot) => {
    const { roas, cpa, purchases } = effectiveForGates(lifetime)
    return (
      status === 'PAUSED' &&
      roas !== null &&
      roas >= roasTarget &&
      cpa !== null &&
      cpa <= cpaFallback &&
      purchases >= 1 &&
      verdictOn(lifetime, thresholds) === null
    )
  }
  return rankAds(paused.filter(mayHelp), thresholds)
}

interface FieldEntry {
  adId: string
  eff: Rates
  significant: boolean
  isWinner: boolean
}

/** Returns the id of the winner whose return is far above all others in its ad set, or null. */
export function findStandout(
  field: readonly FieldEntry[],
  { roasTarget, scaleRoasMultiplier }: Thresholds = THRESHOLDS,
): string | null {
  const ranked = field
    .flatMap(({ adId, eff: { roas }, significant, isWinner }) =>
      significant && roas !== null ? [{ adId, roas, isWinner }] : [],
    )
    .toSorted((a, b) => b.roas - a.roas || (a.adId < b.adId ? -1 : 1))
  const [best, ...others] = ranked
  const next = others.find(({ roas }) => roas > 0)
  if (!best || !next) return null
  const standsOut =
    best.isWinner && best.roas >= roasTarget && best.roas >= next.roas * scaleRoasMultiplier
  return standsOut ? best.adId : null
}
