import { effectiveForGates } from './figures.ts'
import type { CreativeSnapshot } from './snapshots.ts'
import { THRESHOLDS, type Thresholds } from './thresholds.ts'

type Candidate = Pick<CreativeSnapshot, 'adId' | 'lifetime'>

/** Finds the account's winners: of the ads with a good return, those that earned the most. */
export function computeWinners(
  ads: readonly Candidate[],
  thresholds: Thresholds = THRESHOLDS,
): { winners: ReadonlySet<string>; atScale: ReadonlySet<string> } {
  const eligible = ads
    .flatMap((ad) => {
      const score = winnerScore(ad, thresholds)
      return score === null ? [] : [{ ...ad, score }]
    })
    .toSorted(
      (a, b) =>
        b.score - a.score || b.lifetime.spend - a.lifetime.spend || (a.adId < b.adId ? -1 : 1),
    )
  const places = Math.floor((eligible.length * thresholds.winnerTopPercent) / 100)
  const best = eligible.slice(0, Math.max(1, places))
  const isAtScale = ({ lifetime }: Candidate) => lifetime.spend >= thresholds.atScaleMinSpend
  return {
    winners: new Set(best.map(({ adId }) => adId)),
    atScale: new Set(best.filter(isAtScale).map(({ adId }) => adId)),
  }
}

function winnerScore({ lifetime }: Candidate, { winnerMinSpend, roasTarget }: Thresholds) {
  const { roas } = effectiveForGates(lifetime)
  const isEligible = lifetime.spend >= winnerMinSpend && roas !== null && roas >= roasTarget
  return isEligible ? roas * lifetime.spend : null
}
