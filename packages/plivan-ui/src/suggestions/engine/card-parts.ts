import type { MetaAd, MetaTree } from '@plivan/contract/records/meta-tree.ts'
import type { MetaStatus } from '@plivan/contract/records/meta-write.ts'
import { ROUTES } from '../../core/routes.ts'
import { fx, moneyText, usd } from '../../lib/figures.ts'
import { plural } from '../../lib/words.ts'
import type { StatusStep } from './change.ts'
import { CARD_COPY as COPY } from './engine-copy.ts'
import type { SuggestionAction } from './judge-ad-set.ts'
import { actLimitOf } from './levels.ts'
import { MID_TIER, SLOT_TIERS, type SlotTier } from './slot-tiers.ts'
import type { AdSetSnapshot, CreativeSnapshot } from './snapshots.ts'
import type {
  SuggestionItem,
  SuggestionPicture,
  SuggestionSubject,
  SuggestionView,
} from './suggestion.ts'
import { THRESHOLDS, type Thresholds } from './thresholds.ts'

export interface EngineOptions {
  thresholds?: Thresholds
  /** The account with today's figures. */
  today?: MetaTree | undefined
  now?: Date
  /** The ids of ads, ad sets and campaigns that must not be changed. */
  spared?: ReadonlySet<string>
  /** The ids of ads that cannot be judged yet, because their product is expensive. */
  early?: ReadonlySet<string>
  /** The ids of ads that were turned on recently. */
  turnedOn?: ReadonlySet<string>
  /** The address of a campaign's page. */
  campaignRoute?: (campaignId: string) => string
}

/** An action together with its ad from the account. */
export type EvaluatedAction = SuggestionAction & { ad: MetaAd | null }
export type AdAction = Extract<EvaluatedAction, { creative: CreativeSnapshot }>

export interface TreeEvaluation {
  actions: EvaluatedAction[]
  adsets: AdSetSnapshot[]
  /** The reasons why ad sets were left out. */
  notes: string[]
}

/** The page that lists the ads to review. */
const REVIEW_ROUTE = ROUTES.campaignsReview

/** The thresholds, formatted as money and rates for the cards. */
export function wordsOf(tree: MetaTree, { thresholds = THRESHOLDS, today }: EngineOptions) {
  const money = (amount: number) => moneyText(amount, tree.currency)
  const tierMoney = (amount: number) => money(amount * thresholds.dollar)
  return {
    tierMoney,
    money,
    source: COPY.source(today !== undefined),
    target: fx(thresholds.roasTarget),
    ceiling: money(thresholds.cpaCeiling),
    // Formatted as in Campaigns.
    fallback: usd(thresholds.cpaFallback, tree.currency),
    learning: money(thresholds.learningMinSpend),
    winnerMin: money(thresholds.winnerMinSpend),
    material: money(thresholds.materialBudgetChangeUsd),
    multiplier: thresholds.scaleRoasMultiplier,
    top: thresholds.winnerTopPercent,
    significance: thresholds.significanceMinPurchases,
    minimums: bandWords(tierMoney, ({ minCreatives }) => minCreatives),
    maximums: bandWords(tierMoney, ({ maxCreatives }) => maxCreatives),
  }
}

const bandWords = (
  money: (amount: number) => string,
  countOf: (tier: SlotTier) => number | null,
) => {
  const [low, mid, high] = [SLOT_TIERS.low, SLOT_TIERS.mid, SLOT_TIERS.high].map((tier) =>
    String(countOf(tier) ?? COPY.anyNumber),
  )
  return COPY.tierBands(low ?? '', mid ?? '', high ?? '', money(MID_TIER.from), money(MID_TIER.to))
}

const SHORT_NAME_MAX = 60

/** The name of an ad, shortened to fit on a card. */
export function adShortName({ name }: { name: string }) {
  const letters = Array.from(name.trim())
  return letters.length > SHORT_NAME_MAX
    ? `${letters
        .slice(0, SHORT_NAME_MAX - 1)
        .join('')
        .trimEnd()}…`
    : letters.join('')
}

export const nameOf = ({ creative }: AdAction) => adShortName({ name: creative.adName })

/** The number of ads, such as "2 ads". */
export const adsInWords = (actions: readonly AdAction[]) => plural(actions.length, 'ad')

export function lifetimeTotals(actions: readonly AdAction[], money: (amount: number) => string) {
  const sumOf = (field: 'spend' | 'purchases' | 'revenue') =>
    actions.reduce((sum, { creative }) => sum + creative.lifetime[field], 0)
  const [spend, purchases, revenue] = [sumOf('spend'), sumOf('purchases'), sumOf('revenue')]
  return {
    purchases,
    spend: money(spend),
    revenue: money(revenue),
    sales: plural(purchases, 'sale'),
    back: fx(spend > 0 ? revenue / spend : 0),
  }
}

/** The properties that all cards about ads share. */
export function adCard(actions: readonly AdAction[], { campaignRoute }: EngineOptions) {
  return {
    art: 'plivan',
    kind: 'Ads',
    where: REVIEW_ROUTE,
    whereLabel: COPY.review,
    direct: true,
    dismissing: false,
    items: actions.map(({ creative: { adId, adName, campaignId }, brief }): SuggestionItem => ({
      id: adId,
      name: adName,
      reason: brief,
      ...(campaignRoute && { where: campaignRoute(campaignId) }),
    })),
    pics: actions.flatMap(({ ad }) => (ad ? pictureOf(ad) : [])),
  } as const satisfies Partial<SuggestionView>
}

export function pictureOf(ad: MetaAd, cap = ad.name): SuggestionPicture {
  const url = adPictureUrl(ad)
  return { cap, ...(url && { url }) }
}

export const adPictureUrl = ({ creative }: MetaAd) =>
  creative?.thumbnailUrl || creative?.imageUrl || undefined

/** The steps that change the status of each ad. */
export const switchSteps = (actions: readonly AdAction[], to: MetaStatus) =>
  actions.map(({ creative: { adId, adName, status } }): StatusStep => ({
    id: adId,
    name: adName,
    from: status === 'ACTIVE' ? 'active' : 'paused',
    to,
  }))

/**
 * What the autonomy levels judge when a card turns ads on. `daily` adds up the budgets of all their
 * ad sets, which the ads could spend.
 */
export function adsSubject(
  actions: readonly AdAction[],
  adsets: readonly AdSetSnapshot[],
  { thresholds }: EngineOptions,
): SuggestionSubject {
  const theirs = adsets.filter(({ adsetId }) =>
    actions.some(({ creative }) => creative.adsetId === adsetId),
  )
  const daily = theirs.reduce((sum, { dailyBudgetUsd }) => sum + dailyBudgetUsd, 0)
  return {
    kind: 'campaign',
    on: true,
    creative: actions.every(({ creative }) => creative.hasCreative),
    ...(daily > 0 && { daily: Math.round(daily * 100) / 100 }),
    limit: actLimitOf(thresholds),
  }
}
