import type { FlowAds, FlowAdsPatch } from '@plivan/contract/records/flow.ts'
import type { Insights } from '@plivan/contract/records/insights.ts'
import type { MetaAudience } from '@plivan/contract/records/meta-account.ts'
import type {
  MetaAd,
  MetaAdSet,
  MetaCampaign,
  MetaTree,
} from '@plivan/contract/records/meta-tree.ts'
import { num } from '../../lib/figures.ts'
import type { PageFlow, StepOf } from './page-flow.ts'

/** The figures of the ad set that a flow runs. */
export interface AdsResults {
  reached: number
  orders: number
  spend: number
  frequency: number
}

export const NO_ADS_RESULTS: AdsResults = { reached: 0, orders: 0, spend: 0, frequency: 0 }

export function adsResultsOf(
  insights: Pick<Insights, 'campaigns'> | undefined,
  adsetId: string | null | undefined,
): AdsResults {
  const adSets = insights?.campaigns.flatMap(({ adsets }) => adsets) ?? []
  const found = adSets.find(({ id }) => id === adsetId)
  if (!found) return NO_ADS_RESULTS
  const { reach: reached, purchases: orders, spend, frequency } = found.metrics
  return { reached, orders, spend, frequency: frequency ?? 0 }
}

/**
 * The fields of the ads that a page may change, or null if none is given. A field that is null is
 * cleared.
 */
export function adsPatchOf({ campaignId, dailyBudget, creative }: FlowAdsPatch) {
  const patch: FlowAdsPatch = {
    ...(campaignId !== undefined && { campaignId }),
    ...(dailyBudget !== undefined && { dailyBudget }),
    ...(creative !== undefined && { creative }),
  }
  return Object.keys(patch).length > 0 ? patch : null
}

type AdsTree = Pick<MetaTree, 'campaigns' | 'adsets' | 'ads'>

/**
 * The flow's ads with their current ad and daily budget at Meta. If the ad was deleted, another one
 * of the same ad set replaces it. An ad set that is not listed may belong to another ad account, so
 * the stored values are kept.
 */
export function adsAtMeta(ads: FlowAds, tree: AdsTree | undefined): FlowAds {
  const adSet = tree?.adsets.find(({ id }) => id === ads.adsetId)
  if (!tree || !adSet) return ads
  const there = adsIn(tree, adSet)
  const ad = there.find(({ id }) => id === ads.adId) ?? there.find(isOn) ?? there[0]
  const campaign = tree.campaigns.find(({ id }) => id === adSet.campaignId)
  const dailyBudget = adSet.dailyBudget ?? campaign?.dailyBudget ?? ads.dailyBudget
  return { ...ads, adId: ad?.id ?? null, dailyBudget }
}

/** Whether any of the flow's ads is on; undefined for an ad set that Meta does not list. */
export function areOnAtMeta(ads: FlowAds, tree: AdsTree | undefined) {
  const adSet = tree?.adsets.find(({ id }) => id === ads.adsetId)
  return tree && adSet && isOn(adSet) && adsIn(tree, adSet).some(isOn)
}

const isOn = ({ status }: Pick<MetaAd, 'status'>) => status === 'active'
const isThere = ({ status }: Pick<MetaAd, 'status'>) =>
  !['deleted', 'archived'].includes(status.toLowerCase())

const adsIn = ({ ads }: AdsTree, adSet: MetaAdSet) =>
  ads.filter((ad) => ad.adsetId === adSet.id && isThere(ad))

/** Whether a run has created the flow's ad set and ad. From then on, they can be turned on and off. */
export const isMadeOnMeta = ({ ads }: Pick<PageFlow, 'ads'>) => Boolean(ads?.adsetId && ads.adId)

/** Whether the operator has chosen everything that a run needs. */
export const isReadyToRun = ({ ads }: Pick<PageFlow, 'ads'>) =>
  Boolean(ads?.campaignId && ads.creative && ads.dailyBudget)

const AWARENESS = ['OUTCOME_AWARENESS', 'BRAND_AWARENESS', 'REACH']
const CAPPED_GOALS = ['REACH', 'AD_RECALL_LIFT', 'IMPRESSIONS', 'THRUPLAY']

/** Whether Meta accepts a frequency cap for the campaign's ads. */
export const capAllowedOf = (
  { id, objective }: Pick<MetaCampaign, 'id' | 'objective'>,
  adSets: readonly Pick<MetaAdSet, 'campaignId' | 'status' | 'optimizationGoal'>[],
) =>
  AWARENESS.includes(objective.toUpperCase()) &&
  adSets
    .filter(({ campaignId }) => campaignId === id)
    .filter(isThere)
    .every(({ optimizationGoal }) => CAPPED_GOALS.includes(optimizationGoal?.toUpperCase() ?? ''))

/** The size of an audience, such as "14,200–16,700 people"; null if Meta does not report it. */
export function audienceSizeText({
  sizeLower,
  sizeUpper,
}: Pick<MetaAudience, 'sizeLower' | 'sizeUpper'>) {
  const lower = sizeLower ?? sizeUpper
  const upper = sizeUpper ?? sizeLower
  if (lower == null || upper == null) return null
  return lower === upper ? `${num(lower)} people` : `${num(lower)}–${num(upper)} people`
}

const META_HOST = 'facebook.com'

/** Returns the URL if it is an HTTPS address of Meta, or else null. */
export function metaUrlOf(value: unknown) {
  const url = typeof value === 'string' ? URL.parse(value) : null
  if (url?.protocol !== 'https:') return null
  const isMeta = url.hostname === META_HOST || url.hostname.endsWith(`.${META_HOST}`)
  return isMeta ? url.href : null
}

export type AudienceKey = Exclude<keyof FlowAds['audiences'], 'lookalike'>

const AUDIENCE_WORDS: [AudienceKey, RegExp][] = [
  ['customers', /customer/i],
  ['buyers', /bought|buyer|order/i],
  ['cart', /cart|basket|checkout/i],
  ['visitors', /visit|look|saw|site/i],
]

/** The Meta audience that a step refers to, recognised by its title, or else by its position. */
export const audienceKeyOf = (
  { title }: Pick<StepOf<'audience'>, 'title'>,
  place: number,
): AudienceKey =>
  AUDIENCE_WORDS.find(([, words]) => words.test(title))?.[0] ??
  (['visitors', 'cart', 'buyers', 'customers'] as const)[place] ??
  'visitors'
