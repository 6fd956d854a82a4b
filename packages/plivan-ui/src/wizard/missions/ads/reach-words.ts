import type { MetaAudience, ReachEstimate } from '@plivan/contract/records/meta-account.ts'
import { money } from '../../../lib/currency.ts'
import { num } from '../../../lib/figures.ts'
import type { CreativeCost } from '../frame/mission-creatives.ts'
import { missionsCopy } from '../missions-copy.ts'

const COPY = missionsCopy.ads

/** "1,100–3,200", or a single number if the bounds are equal or one is missing. */
function range(lower: number | null | undefined, upper: number | null | undefined) {
  const [from, to] = [lower ?? upper, upper ?? lower]
  if (from == null || to == null) return undefined
  return from === to ? num(from) : `${num(from)}–${num(to)}`
}

/** The number of people in an audience, or undefined if Meta does not give it. */
export function audienceSize({
  sizeLower,
  sizeUpper,
}: Pick<MetaAudience, 'sizeLower' | 'sizeUpper'>) {
  const people = range(sizeLower, sizeUpper)
  return people && COPY.audienceSize(people)
}

/** An estimate in words. The number of people is separate because it is emphasised. */
export function reachLine(estimate: ReachEstimate, cost: CreativeCost | null) {
  const { currency, dailyBudget, usersLowerBound, usersUpperBound, estimateReady } = estimate
  const isKnown = estimateReady && usersLowerBound != null && usersUpperBound != null
  const people = isKnown && range(usersLowerBound, usersUpperBound)
  return {
    people: people ? COPY.reachPeople(people) : undefined,
    text: people ? COPY.reachFor(money(dailyBudget, currency)) : COPY.reachNotReady,
    cost: cost ? COPY.costPerOrder(money(cost.cpo, currency), cost.orders) : undefined,
  }
}
