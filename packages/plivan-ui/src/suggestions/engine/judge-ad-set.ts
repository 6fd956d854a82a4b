import { usd } from '../../lib/figures.ts'
import { JUDGE_COPY as COPY } from './engine-copy.ts'
import { effectiveForGates, type SalesFigures } from './figures.ts'
import {
  economicsGate,
  emergencyCandidates,
  findStandout,
  rankAds,
  isCompetitive,
  isKeeper,
  isSignificant,
  verdictOn,
} from './gates.ts'
import { maxBudgetFor, type SlotTier, slotTierFor } from './slot-tiers.ts'
import type { AdSetSnapshot, CreativeSnapshot } from './snapshots.ts'
import type { Thresholds } from './thresholds.ts'

interface AdAction {
  creative: CreativeSnapshot
  /** A short summary of the figures behind the decision. */
  brief: string
}

/** One decision about an ad set or one of its ads. */
export type SuggestionAction =
  | (AdAction & { type: 'pause_ad'; cause: 'close' | 'hard_line' | 'fallback_swap' | 'trim' })
  | (AdAction & {
      type: 'reactivate_ad'
      cause: 'emergency' | 'leader_replacement' | 'fallback_swap' | 'room'
      /** False for an ad that only fills a free place and does not sell cheaply at a good return. */
      recommend: boolean
    })
  | (AdAction & { type: 'duplicate_ad'; copyName: string })
  | {
      type: 'update_budget'
      adset: AdSetSnapshot
      currentDailyBudget: number
      newDailyBudget: number
      brief: string
      reason: string
    }

interface Context {
  currency: string
  /** Ids of ads, ad sets and campaigns that must not be changed. */
  spared: ReadonlySet<string>
  /**
   * Ids of ads that cannot be judged yet. Unless they already sell well, they are neither stopped
   * nor compared with others.
   */
  early: ReadonlySet<string>
  /** Ads turned on in the last 24 hours. Their ad sets get no further ads during that time. */
  turnedOn: ReadonlySet<string>
  /** Hours since midnight in the account's time zone. */
  hoursIntoToday: number
}

/** Earlier in the day, having no sales yet means little. */
const EMERGENCY_FROM_HOUR = 18

const SCALE_COPY = ' (scale copy)'

/**
 * Judges the ads of one ad set: first the live ones, then the paused ones that could help. No ad
 * gets two decisions.
 */
export function judgeAdSet(
  adset: AdSetSnapshot,
  thresholds: Thresholds,
  { currency, spared, early, turnedOn, hoursIntoToday }: Context,
): SuggestionAction[] {
  const briefOf = ({ lifetime: { roas, purchases, spend } }: CreativeSnapshot) =>
    COPY.brief(roas, purchases, usd(spend, currency))
  const about = (creative: CreativeSnapshot) => ({ creative, brief: briefOf(creative) })

  const tier = slotTierFor(adset.dailyBudgetUsd / thresholds.dollar)
  const live = adset.creatives.filter(isLive)
  const paused = adset.creatives.filter((ad) => !isLive(ad) && !spared.has(ad.adId))
  const judged = live.filter((ad) => !early.has(ad.adId) || returnOf(ad) >= thresholds.roasTarget)
  const { losing, fading } = adsToStop(judged, tier, thresholds)
  const condemned = losing.filter(({ adId }) => !spared.has(adId))
  const staying = without(judged, condemned)

  const pauses = condemned.map((creative): SuggestionAction => {
    const cause = verdictOn(creative.lifetime, thresholds) ?? 'close'
    return { type: 'pause_ad', cause, ...about(creative) }
  })
  const dear = dearestFirst(without(staying, fading), thresholds).filter(
    ({ adId }) => !spared.has(adId),
  )
  const isHelped = adset.creatives.some(({ adId }) => turnedOn.has(adId))
  const help = findHelp({
    soldToday: live.some(({ today }) => today !== null && today.purchases > 0),
    staying,
    unjudged: live.length - judged.length,
    paused: isHelped ? [] : paused,
    fading,
    dear,
    tier,
    thresholds,
    hoursIntoToday,
  })
  const helpers = help.turnedOn.map(({ creative, cause }): SuggestionAction => {
    const recommend = cause !== 'room' || isKeeper(effectiveForGates(creative.lifetime), thresholds)
    return { type: 'reactivate_ad', cause, recommend, ...about(creative) }
  })
  const swapped = help.swappedOut.map((creative): SuggestionAction => ({
    type: 'pause_ad',
    cause: 'fallback_swap',
    ...about(creative),
  }))

  const standout = standoutToCopy(adset, staying, thresholds)
  const running = live.length - condemned.length + help.turnedOn.length - help.swappedOut.length
  const hasPlace = tier.maxCreatives === null || running < tier.maxCreatives
  const copies: SuggestionAction[] =
    standout && hasPlace
      ? [{ type: 'duplicate_ad', copyName: standout.adName + SCALE_COPY, ...about(standout) }]
      : []
  // Only ads that already run count against the tier, because the proposed ones may never be turned
  // on.
  const trims = weakestOver(without(staying, help.swappedOut), tier, thresholds).map(
    (creative): SuggestionAction => ({
      type: 'pause_ad',
      cause: 'trim',
      ...about(creative),
    }),
  )

  const isReplaced = help.turnedOn.some(({ cause }) => cause === 'leader_replacement')
  const cut = isReplaced ? null : budgetCut(adset, fading, thresholds)
  const cuts: SuggestionAction[] =
    cut !== null && fading[0]
      ? [
          {
            type: 'update_budget',
            adset,
            currentDailyBudget: adset.dailyBudgetUsd,
            newDailyBudget: cut,
            brief: briefOf(fading[0]),
            reason: COPY.carries(fading.length, usd(cut, currency)),
          },
        ]
      : []
  return [...pauses, ...swapped, ...helpers, ...copies, ...cuts, ...trims].filter(
    (action) => !changedBy(action).some((id) => spared.has(id)),
  )
}

const changedBy = (action: SuggestionAction) =>
  'creative' in action ? [action.creative.adId] : [action.adset.adsetId, action.adset.campaignId]

const isLive = ({ status }: CreativeSnapshot) => status === 'ACTIVE'

const without = (ads: readonly CreativeSnapshot[], gone: readonly CreativeSnapshot[]) =>
  ads.filter((ad) => !gone.includes(ad))

const returnOf = ({ lifetime }: CreativeSnapshot) => lifetime.roas ?? 0
const bestFirst = (ads: readonly CreativeSnapshot[]) =>
  ads.toSorted((a, b) => returnOf(b) - returnOf(a))

/**
 * Finds the live ads that must stop (`losing`). When all winners of the ad set fade at once, the
 * ones that its budget depends on (`fading`) keep running until something replaces them.
 */
function adsToStop(live: readonly CreativeSnapshot[], tier: SlotTier, thresholds: Thresholds) {
  const bad = live.filter(({ lifetime }) => verdictOn(lifetime, thresholds) !== null)
  const winners = live.filter(({ isWinner }) => isWinner)
  // A high cost per sale does not matter for an ad whose return is far above the target.
  const enough = thresholds.roasTarget * thresholds.scaleRoasMultiplier
  const allFade = winners.every((winner) => bad.includes(winner) && returnOf(winner) < enough)
  const fading = allFade ? bestFirst(winners).slice(0, tier.requiredWinners) : []
  // An ad that reaches the target return loses no money, whatever a sale costs.
  const losing = bad.filter((ad) => returnOf(ad) < thresholds.roasTarget)
  return { losing: without(losing, fading), fading }
}

interface HelpInput {
  soldToday: boolean
  /** The judged live ads that keep running. */
  staying: readonly CreativeSnapshot[]
  /** The number of live ads that cannot be judged yet. */
  unjudged: number
  paused: readonly CreativeSnapshot[]
  fading: readonly CreativeSnapshot[]
  /** The live ads that a cheaper one may replace, the most expensive first. */
  dear: readonly CreativeSnapshot[]
  tier: SlotTier
  thresholds: Thresholds
  hoursIntoToday: number
}

interface Help {
  turnedOn: {
    creative: CreativeSnapshot
    cause: Extract<SuggestionAction, { type: 'reactivate_ad' }>['cause']
  }[]
  /** Live ads to pause because a cheaper one replaces them. */
  swappedOut: CreativeSnapshot[]
}

/** Picks the paused ads to turn on again, and the live ones that they replace. */
function findHelp(input: HelpInput): Help {
  const { soldToday, staying, unjudged, paused, fading, dear, tier, thresholds, hoursIntoToday } =
    input
  const candidates = candidatesOf(input)
  const help: Help = { turnedOn: [], swappedOut: [] }
  const isFree = (creative: CreativeSnapshot) =>
    help.turnedOn.every((taken) => taken.creative !== creative)
  const running = () => staying.length + unjudged + help.turnedOn.length

  const leader = fading.length > 0 && candidates.find(({ isWinner }) => isWinner)
  if (leader) help.turnedOn.push({ creative: leader, cause: 'leader_replacement' })

  const isFull = tier.maxCreatives !== null && running() >= tier.maxCreatives
  const isEmergency = hoursIntoToday >= EMERGENCY_FROM_HOUR && !soldToday && !leader && !isFull
  const [rescue] = isEmergency ? emergencyCandidates(paused, thresholds) : []
  if (rescue) help.turnedOn.push({ creative: rescue, cause: 'emergency' })

  const winners = () =>
    [...staying, ...help.turnedOn.map(({ creative }) => creative)].filter(
      ({ isWinner, isAtScale }) => isWinner && (isAtScale || !tier.requiresAtScale),
    ).length
  for (const creative of candidates.filter(isFree)) {
    // The emergency ad is enough for one evening: missing winners can wait.
    const isShort = !rescue && creative.isWinner && winners() < tier.requiredWinners
    if (running() < tier.minCreatives || isShort) help.turnedOn.push({ creative, cause: 'room' })
  }

  // An ad set with free places has already taken the cheaper ads, so there is nothing to swap.
  if (help.turnedOn.some(({ cause }) => cause === 'room')) return help
  for (const [at, creative] of candidates.filter(isFree).entries()) {
    const cost = effectiveForGates(creative.lifetime).cpa
    const isCheap = cost !== null && cost < thresholds.cpaCeiling
    const out = dear[at]
    if (!out || !isCheap) break
    help.turnedOn.push({ creative, cause: 'fallback_swap' })
    help.swappedOut.push(out)
  }
  return help
}

/** The paused ads that sell as well as the live ones, the best first. */
function candidatesOf({ paused, staying, thresholds }: HelpInput) {
  const field = staying
    .filter(({ lifetime }) => isSignificant(lifetime, thresholds))
    .map(({ lifetime }) => effectiveForGates(lifetime))
  const passes = (cheaperWaits: boolean) => (creative: CreativeSnapshot) =>
    economicsGate(creative.lifetime, cheaperWaits, thresholds).pass &&
    isCompetitive(effectiveForGates(creative.lifetime), field)
  const cheap = paused.filter(passes(true))
  return rankAds(cheap.length > 0 ? cheap : paused.filter(passes(false)), thresholds)
}

/**
 * The live ads whose sales cost too much to count as cheap, but not enough to stop the ad, the most
 * expensive first.
 */
function dearestFirst(staying: readonly CreativeSnapshot[], thresholds: Thresholds) {
  const costOf = ({ lifetime }: CreativeSnapshot) => lifetime.cpa ?? 0
  return staying
    .filter(
      (ad) =>
        !ad.isWinner &&
        isSignificant(ad.lifetime, thresholds) &&
        costOf(ad) >= thresholds.cpaCeiling &&
        costOf(ad) <= thresholds.cpaFallback &&
        !isKeeper(ad.lifetime, thresholds),
    )
    .toSorted((a, b) => costOf(b) - costOf(a))
}

/** The standout winner of an ad set, unless it has been copied already. */
function standoutToCopy(
  { creatives }: AdSetSnapshot,
  staying: readonly CreativeSnapshot[],
  thresholds: Thresholds,
) {
  const id = findStandout(
    staying.map(({ adId, lifetime, isWinner }) => ({
      adId,
      eff: effectiveForGates(lifetime),
      significant: isSignificant(lifetime, thresholds),
      isWinner,
    })),
    thresholds,
  )
  const best = staying.find(({ adId }) => adId === id)
  const isCopied =
    best?.adName.endsWith(SCALE_COPY) ||
    creatives.some(({ adName }) => adName === `${best?.adName}${SCALE_COPY}`)
  return isCopied ? undefined : best
}

/**
 * The daily budget that the fading winners still justify, or null if the cut would be too small to
 * matter.
 */
function budgetCut(
  { dailyBudgetUsd }: AdSetSnapshot,
  fading: readonly CreativeSnapshot[],
  { materialBudgetChangeUsd, dollar }: Thresholds,
) {
  const most = fading.length > 0 ? maxBudgetFor(fading.length) : null
  const carried = most && most * dollar
  const isMaterial = carried !== null && dailyBudgetUsd - carried >= materialBudgetChangeUsd
  return isMaterial ? carried : null
}

/** The weakest ads of an ad set that runs more than its tier allows. */
function weakestOver(
  running: readonly CreativeSnapshot[],
  { maxCreatives, requiredWinners }: SlotTier,
  thresholds: Thresholds,
) {
  const over = maxCreatives === null ? 0 : running.length - maxCreatives
  if (over <= 0) return []
  const leaders = bestFirst(running.filter(({ isWinner }) => isWinner)).slice(0, requiredWinners)
  return running
    .filter((ad) => !leaders.includes(ad) && !isKeeper(ad.lifetime, thresholds))
    .toSorted(
      (a, b) =>
        weakness(b.lifetime, thresholds) - weakness(a.lifetime, thresholds) ||
        returnOf(a) - returnOf(b),
    )
    .slice(0, over)
}

function weakness(
  { purchases, spend }: SalesFigures & { spend: number },
  { learningMinSpend }: Thresholds,
) {
  if (purchases > 0) return 0
  return spend >= learningMinSpend ? 2 : 1
}
