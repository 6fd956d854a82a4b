import type { MediaFiles } from '../../media/media-files.ts'
import { demoProducts } from '../../products/demo-products.ts'
import type { Change } from '../../store/store.ts'
import { addDays, clockIn } from '../figures/account-clock.ts'
import type { AccountEvent, Creative } from './account-change.ts'
import { appealOf } from './appeal.ts'
import {
  EURO_CAMPAIGNS,
  type FirstAd,
  type FirstAdSet,
  type FirstCampaign,
  US_CAMPAIGNS,
} from './first-campaigns.ts'
import { type AdAccount, EURO_ACCOUNT, US_ACCOUNT } from './meta-world.ts'
import { creativeOf, priceAtLink } from './shop-media.ts'

interface PastEvent {
  daysAgo: number
  /** Minutes after the start of that day. */
  minute: number
  event: AccountEvent
}

const TARGETING = {
  ageMin: 18,
  ageMax: 65,
  interests: [],
  customAudiences: [],
  advantageAudience: false,
  publisherPlatforms: [],
  positions: [],
}

/** Fills the ad accounts of Fern & Ember with their history. */
export function seedAdAccounts(media: MediaFiles, change: Change) {
  const past = tellPast(media, change)
  storePast(change, US_ACCOUNT, US_CAMPAIGNS.flatMap(past))
  storePast(change, EURO_ACCOUNT, EURO_CAMPAIGNS.flatMap(past))
}

/** Adds a campaign with its history to an account. */
export const addPastCampaign = (
  media: MediaFiles,
  change: Change,
  account: AdAccount,
  campaign: FirstCampaign,
) => storePast(change, account, tellPast(media, change)(campaign))

function storePast(change: Change, { id: accountId, timeZone }: AdAccount, past: PastEvent[]) {
  const clock = clockIn(timeZone)
  const today = clock.dayAt(Date.parse(change.at))
  const inOrder = past.toSorted((a, b) => b.daysAgo - a.daysAgo || a.minute - b.minute)
  for (const { daysAgo, minute, event } of inOrder) {
    const at = clock.startOf(addDays(today, -daysAgo)) + minute * 60_000
    const record = { id: change.newId('change'), accountId, event }
    change.put('accountChanges', record, new Date(at).toISOString())
  }
}

/** Returns a function that lists the events in a campaign's history, in no particular order. */
function tellPast(media: MediaFiles, change: Change) {
  const products = demoProducts(media)
  const creatives = new Map<string, Creative>()
  // Only the American account has campaigns with a scheduled start or end.
  const clock = clockIn(US_ACCOUNT.timeZone)
  const today = clock.dayAt(Date.parse(change.at))
  const dayFromNow = (days: number) => new Date(clock.startOf(addDays(today, days))).toISOString()

  function showing(file: string) {
    const creative = creatives.get(file) ?? creativeOf(media, file, change.newId('creative'))
    creatives.set(file, creative)
    return creative
  }

  const campaignPast = (first: FirstCampaign): PastEvent[] => {
    const { name, since: daysAgo, dailyBudget, pausedSince, beginsIn, endsIn } = first
    const id = change.newId('campaign')
    const campaign = {
      id,
      name,
      objective: 'OUTCOME_SALES',
      dailyBudget: centsOf(dailyBudget),
      ...(beginsIn !== undefined && { startTime: dayFromNow(beginsIn) }),
      ...(endsIn !== undefined && { stopTime: dayFromNow(endsIn) }),
    }
    return [
      { daysAgo, minute: 0, event: { kind: 'campaign', campaign } },
      ...first.adSets.flatMap((adSet) => adSetPast(id, daysAgo, adSet)),
      ...paused(id, pausedSince),
    ]
  }

  function adSetPast(campaignId: string, daysAgo: number, first: FirstAdSet): PastEvent[] {
    const { name, dailyBudget, raised, ads } = first
    const id = change.newId('adset')
    const targeting = { ...TARGETING, ...first.targeting }
    const adSet = { id, campaignId, name, dailyBudget: centsOf(dailyBudget), targeting }
    const past: PastEvent[] = [{ daysAgo, minute: 1, event: { kind: 'ad-set', adSet } }]
    if (raised) {
      const event = { kind: 'budget', holderId: id, dailyBudget: raised.to * 100 } as const
      past.push({ daysAgo: raised.since, minute: 10 * 60, event })
    }
    return [...past, ...ads.flatMap((ad) => adPast(id, ad))]
  }

  function adPast(adsetId: string, first: FirstAd): PastEvent[] {
    const { file, since: daysAgo, pausedSince } = first
    const id = change.newId('ad')
    const creative = showing(file)
    const appeal = appealOf(first, priceAtLink(products, creative.link, US_ACCOUNT.currency))
    const ad = { id, adsetId, name: first.name ?? creative.headline, creative, appeal }
    return [
      { daysAgo, minute: 9 * 60, event: { kind: 'ad', ad } },
      { daysAgo, minute: 9 * 60 + 20, event: { kind: 'switch', ids: [id], on: true } },
      ...paused(id, pausedSince),
    ]
  }

  return campaignPast
}

const centsOf = (dailyBudget: number | undefined) =>
  dailyBudget === undefined ? null : Math.round(dailyBudget * 100)

const paused = (id: string, daysAgo: number | undefined): PastEvent[] =>
  daysAgo === undefined
    ? []
    : [{ daysAgo, minute: 17 * 60, event: { kind: 'switch', ids: [id], on: false } }]
