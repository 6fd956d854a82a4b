import { ENOUGH_ORDERS, medianPrice, ordersOf } from '@plivan/contract/order-worth.ts'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import { placeOf } from '../../campaigns/entry/account-steps.ts'
import { activityNow } from '../../campaigns/entry/activity-log.ts'
import { campaigns } from '../../campaigns/entry/campaigns.ts'
import {
  heldTree,
  loadTree,
  LONG_RANGE,
  reloadTrees,
  treeFor,
  treeReading,
} from '../../campaigns/entry/meta-tree.ts'
import { whereOf } from '../../campaigns/entry/where.ts'
import { derive } from '../../core/adapters/derive.ts'
import { createQuerySource } from '../../core/reads/query-client.ts'
import { groupBy } from '../../lib/group-by.ts'
import type { EngineOptions } from '../engine/card-parts.ts'
import { realSuggestions } from '../engine/real-suggestions.ts'
import type { SuggestionRule } from '../engine/suggestion.ts'
import { thresholdsFor } from '../engine/thresholds.ts'
import { sharedNow } from '../marks/days.ts'
import type { ReceiptContext } from '../marks/receipts.ts'
import { recentlyTurnedOn } from './recent-steps.ts'
import { slotSources } from './slots.ts'

/** The date ranges that the rules judge. `history` ends yesterday, so that no day counts twice. */
const SUGGESTIONS_RANGES = { history: LONG_RANGE, today: 'today' } as const

const history = createQuerySource(treeFor(SUGGESTIONS_RANGES.history))
const today = createQuerySource(treeFor(SUGGESTIONS_RANGES.today))
const shared = createQuerySource(treeFor())
/**
 * The read status of the account over the range that all pages share. Without Meta it stays
 * "error", also while the account is requested again, which happens whenever the window regains
 * focus.
 */
export const accountStatus = () => {
  const state = shared.getState()
  return !state?.data && state?.errorUpdateCount ? 'error' : treeReading(state).status
}
const arranged = {
  getState: () => campaigns().getSnapshot().data,
  subscribe: (listener: () => void) => campaigns().subscribe(listener),
}

/** The account over the longer range, as it was last read. */
const suggestionsTree = () => heldTree(SUGGESTIONS_RANGES.history)

const proposed = derive(
  [
    history,
    today,
    { ...shared, getState: accountStatus },
    arranged,
    useProductsStore,
    ...slotSources,
  ],
  () =>
    proposalsOver({
      // Ads paused by hand stay paused, unless no ad runs at all: then people have paused
      // everything, such as for a weekend, and will want the ads back.
      ...(isAnyShown() && { spared: pausedByHand() }),
      turnedOn: recentlyTurnedOn(({ undone }) => !undone),
    }),
)

function isAnyShown() {
  const { ads = [], adSets = [] } = arranged.getState() ?? {}
  const delivering = new Set(adSets.flatMap(({ id, delivers }) => (delivers ? id : [])))
  return ads.some(({ isOn, adsetId }) => isOn && delivering.has(adsetId))
}

/** Ads that people paused without a proposal, for example at the end of a sale. */
export function pausedByHand(): ReadonlySet<string> {
  const switches = activityNow().filter(({ kind }) => kind === 'on' || kind === 'off')
  // The ad may have been turned on directly at Meta since.
  const isOff = (adId: string) => placeOf(adId)?.status.toLowerCase() !== 'active'
  return new Set(
    [...groupBy(switches, ({ adId = '' }) => adId)].flatMap(([adId, [last]]) =>
      last?.kind === 'off' && !last.by && isOff(adId) ? adId : [],
    ),
  )
}

function proposalsOver(options: Pick<EngineOptions, 'spared' | 'turnedOn'>) {
  const thresholds = thresholdsNow()
  const data = arranged.getState()
  if (!thresholds || !data || !areSalesTracked()) return []
  return realSuggestions(suggestionsTree(), {
    thresholds,
    today: heldTree(SUGGESTIONS_RANGES.today),
    now: sharedNow(),
    early: data.earlyAds,
    ...options,
    campaignRoute: (campaignId) => whereOf(data, { campaignId }).route,
  })
}

/**
 * Whether purchases are tracked at all. Without tracking, every ad seems to sell nothing; with it,
 * there are at least a few items added to carts.
 */
const areSalesTracked = () =>
  Object.values(SUGGESTIONS_RANGES).some((range) =>
    heldTree(range)?.ads.some(
      ({ metrics: { purchases, addToCarts, firstPartyPurchases } }) =>
        purchases + addToCarts + (firstPartyPurchases ?? 0) > 0,
    ),
  )

/** The current proposals, as a source for `derive`. */
export const proposalsSource = {
  getSnapshot: (): readonly SuggestionRule[] => proposed.getSnapshot(),
  subscribe: proposed.subscribe,
}
export const currentSuggestions = proposalsSource.getSnapshot

/** The thresholds for judging the ads, scaled to the orders of the month that all pages show. */
export function thresholdsNow() {
  const month = heldTree()
  if (!month) return undefined
  // For a shop with few orders, the longer range is more reliable.
  const hasFew = ordersOf(month).orders < ENOUGH_ORDERS
  const price = medianPrice(useProductsStore.getState().real)
  return thresholdsFor((hasFew && suggestionsTree()) || month, price)
}

/**
 * The proposals for Autopilot, without the ads, ad sets and campaigns in `spared`. An ad set gets
 * additional ads at most once a day.
 */
export const autopilotSuggestions = (spared: ReadonlySet<string>) =>
  proposalsOver({ spared, turnedOn: recentlyTurnedOn() })

/** Whether the last reads of all that the rules need have succeeded. */
export function suggestionsTreeReady() {
  const { status, error } = useProductsStore.getState()
  const areTreesReady = [history, today].every(
    (source) => treeReading(source.getState()).status === 'ready',
  )
  return areTreesReady && status === 'ready' && error === null
}

/** The read status of these figures. It stays "ready" while newer ones are loaded. */
export const proposalsReading = () => {
  const missing = [history, shared].find((source) => !source.getState()?.data)
  const reading = treeReading((missing ?? history).getState())
  return missing ? reading : { ...reading, status: 'ready' as const }
}

/** Reads the figures that the rules still lack. Never rejects. */
export const loadProposals = () =>
  Promise.all([
    ...Object.values(SUGGESTIONS_RANGES).map((range) => loadTree(range)),
    useProductsStore.getState().load(),
  ])

/** Reads all figures again, after a change at Meta or before Autopilot acts. */
export async function reloadProposals() {
  await reloadTrees()
  await loadProposals()
}

/** The currency and the campaign names for receipts. */
export function receiptContext(): ReceiptContext {
  const tree = suggestionsTree()
  return {
    currency: tree?.currency,
    campaignName: (id) => tree?.campaigns.find((campaign) => campaign.id === id)?.name,
  }
}
