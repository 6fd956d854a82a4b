import { unitsForADollar } from '@plivan/contract/dollar-worth.ts'
import { META_ADS_MANAGER_ORIGIN } from '@plivan/contract/media-host.ts'
import { NUMBER_QUESTIONS } from '@plivan/contract/questions.ts'
import type { Insights } from '@plivan/contract/records/insights.ts'
import type { MetaAccount } from '@plivan/contract/records/meta-account.ts'
import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'
import { ROUTES } from '../../core/routes.ts'
import { moneyText, num } from '../../lib/figures.ts'
import { DATA_COPY } from '../data-copy.ts'
import { type AttentionRow, META_ROW_ID } from '../entry/attention-row.ts'
import { askRoute } from '../entry/open-data.ts'
import { weekdayLong } from './home-dates.ts'
import { wornOutAds } from './worn-out-ads.ts'

const COPY = DATA_COPY.attention

/** An open suggestion from the rules that watch the ads. */
interface OpenSuggestion {
  /** The rule: "sg-leak", "sg-win", "sg-dup", "sg-budget" or "sg-trim". */
  id: string
  view: { title: string }
}

/** A flow that is off although people are waiting for it. */
interface WaitingFlow {
  flow: { id: string; name: string }
  count: number
  days: number
  event: string
}

export interface AttentionInput {
  account: MetaAccount | null
  suggestions: readonly OpenSuggestion[]
  /** The account's figures for a month, and for its last days. */
  long: MetaTree | undefined
  short: MetaTree | undefined
  routeOf: (campaignId: string, adsetId: string) => string
  /** The figures of today or yesterday. */
  insights: Insights | undefined
  /** Sorted by the number of waiting people, highest first. */
  flows: readonly WaitingFlow[]
}

export const realAttentionRows = ({
  account,
  suggestions,
  long,
  short,
  routeOf,
  insights,
  flows,
}: AttentionInput): AttentionRow[] =>
  [
    accountSpendCapRow(account),
    suggestionsRow(suggestions),
    ...wornOutRows(long, short, routeOf),
    salesDropRow(insights),
    offFlowRow(flows),
  ].filter((row) => row !== null)

/** The spent share at which the account counts as close to its cap. */
const SPEND_CAP_NEAR = 0.9

function accountSpendCapRow(account: MetaAccount | null): AttentionRow | null {
  const { accountId, currency, spendCap, amountSpent } = account ?? {}
  if (!accountId || !spendCap || spendCap < 0 || amountSpent == null) return null
  const share = amountSpent / spendCap
  if (share < SPEND_CAP_NEAR) return null
  return {
    id: 'spend-cap',
    tone: 'red',
    ico: 'meta',
    title: COPY.spendCap.title,
    sub: COPY.spendCap.used(Math.round(share * 100), moneyText(spendCap, currency)),
    link: COPY.spendCap.link,
    route: ROUTES.campaigns,
    href: `${META_ADS_MANAGER_ORIGIN}/adsmanager/manage/campaigns?act=${encodeURIComponent(accountId)}`,
  }
}

/** The rules that stop losses. */
const LOSING = ['sg-leak', 'sg-trim']

function suggestionsRow(suggestions: readonly OpenSuggestion[]): AttentionRow | null {
  if (suggestions.length === 0) return null
  return {
    id: 'suggestions',
    tone: suggestions.some(({ id }) => LOSING.includes(id)) ? 'red' : 'amber',
    ico: 'megaphone',
    title: COPY.suggestions.title(suggestions.length),
    sub: suggestions
      .slice(0, 2)
      .map(({ view }) => view.title)
      .join(' · '),
    link: COPY.suggestions.link,
    // Leads to Home, whose picks of the day are these suggestions. Campaigns uses other limits and
    // days.
    route: ROUTES.home,
  }
}

const wornOutRows = (
  long: MetaTree | undefined,
  short: MetaTree | undefined,
  routeOf: AttentionInput['routeOf'],
): AttentionRow[] =>
  wornOutAds(long, short).map(({ ad, drop, frequency }) => ({
    id: `worn-${ad.id}`,
    tone: 'amber',
    ico: ad.creative?.media === 'video' ? 'video' : 'image',
    title: ad.name,
    sub: COPY.wornOut.line(Math.round(drop * 100), COPY.wornOut.window, Math.round(frequency)),
    link: COPY.wornOut.link,
    route: routeOf(ad.campaignId, ad.adsetId),
  }))

/**
 * A drop is worth an alert only if the earlier sales were at least this high, in dollars, and at
 * least this share of them is missing.
 */
const SALES_DROP_MIN_PREVIOUS = 100
const SALES_DROP_SHARE = 0.25

function salesDropRow(insights: Insights | undefined): AttentionRow | null {
  const range = insights && (['today', 'yesterday'] as const).find((day) => day === insights.range)
  if (!range) return null
  const { totals, previous, until, previousUntil, currency } = insights
  const [now, before] = [totals.purchaseValue, previous.purchaseValue]
  const drop = (before - now) / before
  const enough = SALES_DROP_MIN_PREVIOUS * (unitsForADollar(currency ?? '') ?? 1)
  if (before < enough || drop < SALES_DROP_SHARE) return null
  const { salesDrop } = COPY
  const isToday = range === 'today'
  const share = Math.round(drop * 100)
  const day = weekdayLong(previousUntil)
  const money = (amount: number) => moneyText(Math.round(amount), currency)
  const when = isToday ? 'today so far' : 'yesterday'
  return {
    id: 'sales-drop',
    tone: '',
    ico: 'chart',
    title: isToday ? salesDrop.today : weekdayLong(until),
    sub: salesDrop.line(share, money(before), money(now), day),
    link: salesDrop.link,
    route: askRoute(NUMBER_QUESTIONS.whySalesFell(share, when, day), { range, compare: 'wow' }),
  }
}

function offFlowRow([first]: readonly WaitingFlow[]): AttentionRow | null {
  if (!first) return null
  const { flow, count, days, event } = first
  return {
    id: `flow-${flow.id}`,
    tone: 'amber',
    ico: 'target',
    title: flow.name,
    sub: COPY.flow.line(num(count), event, days),
    link: COPY.flow.link,
    route: ROUTES.flow(flow.id),
  }
}

/** Without Meta, shows only the flows and the row that asks to connect Meta. */
export function realAttentionRowsWithoutMeta(
  { flows }: Pick<AttentionInput, 'flows'>,
  isPutOff: boolean,
): AttentionRow[] {
  const connect: AttentionRow = {
    id: META_ROW_ID,
    tone: 'amber',
    ico: 'meta',
    ...COPY.connectMeta,
    route: ROUTES.settingsMetaConnect,
    later: true,
  }
  return [isPutOff ? null : connect, offFlowRow(flows)].filter((row) => row !== null)
}
