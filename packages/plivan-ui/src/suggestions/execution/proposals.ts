import { unitsForADollar } from '@plivan/contract/dollar-worth.ts'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import { placeOf } from '../../campaigns/entry/account-steps.ts'
import { activityNow } from '../../campaigns/entry/activity-log.ts'
import { campaigns } from '../../campaigns/entry/campaigns.ts'
import { ENOUGH_ORDERS, ordersOf } from '../../campaigns/entry/dollar-worth.ts'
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
import { ROUTES } from '../../core/routes.ts'
import { majorUnits } from '../../lib/affixes.ts'
import { groupBy } from '../../lib/group-by.ts'
import type { EngineOptions } from '../engine/card-parts.ts'
import { realSuggestions } from '../engine/real-suggestions.ts'
import type { SuggestionRule } from '../engine/suggestion.ts'
import { thresholdsFor } from '../engine/thresholds.ts'
import { sharedNow } from '../marks/days.ts'
import type { ReceiptContext } from '../marks/receipts.ts'
import { turnedOnLately } from './lately.ts'
import { slotSources } from './slots.ts'

/** The days that the rules judge. The first window ends yesterday, so that no day counts twice. */
const SUGGESTIONS_RANGES = { history: LONG_RANGE, today: 'today' } as const

const history = createQuerySource(treeFor(SUGGESTIONS_RANGES.history))
const today = createQuerySource(treeFor(SUGGESTIONS_RANGES.today))
const shared = createQuerySource(treeFor())
/** Whether the account itself has been read. */
export const accountStatus = () => treeReading(shared.getState()).status
const arranged = {
  getState: () => campaigns().getSnapshot().data,
  subscribe: (listener: () => void) => campaigns().subscribe(listener),
}

/** The account over the days that the rules judge, as it was read last. */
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
      // Whoever has paused all ads, such as for a weekend, wants them back one day.
      ...(isAnyShown() && { spared: pausedByHand() }),
      turnedOn: turnedOnLately(({ undone }) => !undone),
    }),
)

function isAnyShown() {
  const { ads = [], adSets = [] } = arranged.getState() ?? {}
  const delivering = new Set(adSets.flatMap(({ id, delivers }) => (delivers ? id : [])))
  return ads.some(({ isOn, adsetId }) => isOn && delivering.has(adsetId))
}

/** The ads that somebody has paused unasked. They had their reasons, such as a sale that was over. */
export function pausedByHand(): ReadonlySet<string> {
  const switches = activityNow().filter(({ kind }) => kind === 'on' || kind === 'off')
  // Somebody may have turned it on at Meta itself since.
  const isOff = (adId: string) => placeOf(adId)?.status.toLowerCase() !== 'active'
  return new Set(
    [...groupBy(switches, ({ adId = '' }) => adId)].flatMap(([adId, [last]]) =>
      last?.kind === 'off' && !last.by && isOff(adId) ? adId : [],
    ),
  )
}

function proposalsOver(options: Pick<EngineOptions, 'spared' | 'turnedOn'>) {
  const thresholds = thresholdsNow()
  if (!thresholds || !isTracked()) return []
  const data = arranged.getState()
  return realSuggestions(suggestionsTree(), {
    thresholds,
    today: heldTree(SUGGESTIONS_RANGES.today),
    now: sharedNow(),
    ...options,
    campaignRoute: (campaignId) => (data ? whereOf(data, { campaignId }).route : ROUTES.campaigns),
  })
}

/**
 * Whether anybody counts what is bought; otherwise every ad seems to sell nothing. Where it is counted,
 * people at least put something into their carts.
 */
const isTracked = () =>
  Object.values(SUGGESTIONS_RANGES).some((range) =>
    heldTree(range)?.ads.some(
      ({ metrics: { purchases, addToCarts, firstPartyPurchases } }) =>
        purchases + addToCarts + (firstPartyPurchases ?? 0) > 0,
    ),
  )

/** What the ads need by the latest figures, for `derive`. */
export const proposalsSource = {
  getSnapshot: (): readonly SuggestionRule[] => proposed.getSnapshot(),
  subscribe: proposed.subscribe,
}
export const currentSuggestions = proposalsSource.getSnapshot

/** By which amounts the ads are judged. They follow from the orders of the month that all pages show. */
export function thresholdsNow() {
  const month = heldTree()
  if (!month) return undefined
  // Of a shop that sells little, the months before tell more.
  const hasFew = ordersOf(month).orders < ENOUGH_ORDERS
  return thresholdsFor((hasFew && suggestionsTree()) || month, middlePrice())
}

/** Half of the shop's products cost no more, in dollars: the ad account may have other money than the shop. */
function middlePrice() {
  const prices = useProductsStore
    .getState()
    .real.flatMap(({ price, currency }) => {
      const dollar = unitsForADollar(currency ?? '')
      return price && dollar ? majorUnits(price, currency) / dollar : []
    })
    .toSorted((a, b) => a - b)
  return prices[Math.floor((prices.length - 1) / 2)]
}

/** What Autopilot may think of: not of what is `spared`, nor twice a day of more ads for an ad set. */
export const suggestionsAlone = (spared: ReadonlySet<string>) =>
  proposalsOver({ spared, turnedOn: turnedOnLately() })

/** Whether all figures that the rules need have been read. */
export const suggestionsTreeReady = () =>
  useProductsStore.getState().status === 'ready' &&
  [history, today].every((source) => treeReading(source.getState()).status === 'ready')

/** How the reading of these figures goes. Old ones stay while newer ones are read. */
export const proposalsReading = () => {
  const missing = [history, shared].find((source) => !source.getState()?.data)
  const reading = treeReading((missing ?? history).getState())
  return missing ? reading : { ...reading, status: 'ready' as const }
}

/** Reads the figures that the rules lack. Never fails. */
export const loadProposals = () =>
  Promise.all([
    ...Object.values(SUGGESTIONS_RANGES).map((range) => loadTree(range)),
    useProductsStore.getState().load(),
  ])

/** After a change at Meta, or before the application acts by itself. */
export async function reloadProposals() {
  await reloadTrees()
  await loadProposals()
}

/** What receipts say of money and campaigns. */
export function receiptContext(): ReceiptContext {
  const tree = suggestionsTree()
  return {
    currency: tree?.currency,
    campaignName: (id) => tree?.campaigns.find((campaign) => campaign.id === id)?.name,
  }
}
