import type { PastChange } from '../account/account-change.ts'
import type { AdAccount } from '../account/meta-world.ts'
import { HOUR_MS, playAccount } from '../account/play-account.ts'
import { type AccountClock, addDays } from './account-clock.ts'
import { addLedgers, inCurrency, ledgerOf, tallyBetween } from './ad-ledger.ts'
import { addTally, emptyTally, partOf, type Tally } from './tally.ts'
import type { DayWindow } from './window.ts'

/**
 * The share of purchases that count with an attribution setting. All other settings count every
 * purchase.
 */
const ATTRIBUTED: Record<string, number> = { click_1d: 0.82, view_1d: 0.14 }

export interface Span {
  from: number
  to: number
  /** Whether the period ends in the middle of an hour, as today does. */
  isPart?: boolean
}

export const spanOf = ({ since, until, untilHour }: DayWindow, clock: AccountClock): Span => {
  const from = clock.startOf(since)
  if (untilHour === undefined) return { from, to: clock.startOf(addDays(until, 1)) }
  return { from, to: clock.startOf(until) + Math.round(untilHour * HOUR_MS), isPart: true }
}

interface BooksInput {
  adAccount: AdAccount
  changes: PastChange[]
  /** The time until which the ads have figures. */
  until: number
  attribution: string
  /** Limits the figures to this campaign. */
  campaignId?: string | undefined
  /** Converts the account's money to the currency of another account. */
  rate?: number
}

export type AccountBooks = ReturnType<typeof openBooks>

/**
 * Opens an ad account with the figures of its ads. The figures of all levels and periods are added
 * up from them.
 */
export function openBooks(input: BooksInput) {
  const { adAccount, changes, until, campaignId, rate = 1 } = input
  const account = playAccount(changes, until)
  const attributed = ATTRIBUTED[input.attribution] ?? 1
  const isAsked = (id: string) => !campaignId || id === campaignId
  const campaigns = [...account.campaigns.values()].filter(({ id }) => isAsked(id))
  const adSets = [...account.adSets.values()].filter((adSet) => isAsked(adSet.campaignId))
  const ads = [...account.ads.values()].flatMap((ad) => {
    const adSet = adSets.find(({ id }) => id === ad.adsetId)
    if (!adSet) return []
    const spend = account.spend.get(ad.id) ?? new Float64Array(account.hours)
    const ledger = inCurrency(ledgerOf({ appeal: ad.appeal, spend, attributed }), rate)
    return { ad, adSet, ledger }
  })

  /** An hour belongs to the period in which it begins. */
  const rowAt = (time: number) =>
    Math.min(Math.max(Math.ceil((time - account.origin) / HOUR_MS), 0), account.hours)

  const all = addLedgers(
    ads.map(({ ledger }) => ledger),
    account.hours,
  )

  function tallyOver(ledger: Float64Array, { from, to, isPart }: Span) {
    const first = rowAt(from)
    if (!isPart) return tallyBetween(ledger, first, rowAt(to))
    const hours = (to - account.origin) / HOUR_MS
    const last = Math.floor(hours)
    if (last < first) return emptyTally()
    const tally = tallyBetween(ledger, first, last)
    const next = Math.min(last + 1, account.hours)
    addTally(tally, partOf(tallyBetween(ledger, last, next), hours - last))
    return tally
  }
  const total = (span: Span) => tallyOver(all, span)

  /** Returns the figures of every ad, ad set and campaign, by id. */
  function byId(span: Span) {
    const levels = new Map<string, Tally>()
    for (const { id } of [...campaigns, ...adSets]) levels.set(id, emptyTally())
    for (const { ad, adSet, ledger } of ads) {
      const tally = tallyOver(ledger, span)
      levels.set(ad.id, tally)
      for (const id of [adSet.id, adSet.campaignId]) addTally(levels.get(id), tally)
    }
    return (id: string) => levels.get(id) ?? emptyTally()
  }

  return { adAccount, account, until, campaigns, adSets, ads, total, byId }
}
