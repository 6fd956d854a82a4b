import type { InsightsQuery, InsightsSchema } from '@plivan/contract/records/insights.ts'
import type { z } from 'zod'
import { HOUR_MS } from '../account/play-account.ts'
import { type AccountBooks, type Span, spanOf } from '../figures/account-books.ts'
import { type AccountClock, daysBetween } from '../figures/account-clock.ts'
import { addTally, emptyTally, metricsOf, type Tally } from '../figures/tally.ts'
import { type DayWindow, windowsOf } from '../figures/window.ts'
import { byAgeGender, byCountry } from './breakdowns.ts'
import { insightsLevels } from './insights-levels.ts'

/** The figures as sent by the service, before the schema adds defaults. */
export type Insights = z.input<typeof InsightsSchema>

interface InsightsInput {
  query: InsightsQuery
  /** The requested accounts, the main one first. Their figures are in its currency. */
  books: [AccountBooks, ...AccountBooks[]]
  /** The calendar of the main account. */
  clock: AccountClock
  withShopOrders: boolean
  now: number
}

/** Returns the figures of a period: in total, over time, by level and by audience. */
export function insightsAnswer({
  query,
  books,
  clock,
  withShopOrders,
  now,
}: InsightsInput): Insights {
  const { range, attribution, compare, campaign } = query
  const windows = windowsOf(range, compare, clock, now)
  const { since, until, previous, hourly } = windows
  const [{ adAccount, until: fetchedAt }] = books
  const span = spanOf(windows, clock)
  const previousSpan = spanOf(previous, clock)
  const pointsOf = hourly ? hoursOf : daysOf

  const metrics = (tally: Tally) => metricsOf(tally, withShopOrders)
  const over = (part: Span) => metrics(totalOf(books, part))
  const levels = books.map((account) => insightsLevels(account, span, metrics))
  const series = (parts: Point[]) => parts.map(({ at, ...part }) => ({ at, metrics: over(part) }))

  return {
    accountId: adAccount.id,
    currency: adAccount.currency,
    timeZone: clock.timeZone,
    range,
    attribution,
    compare,
    campaignId: campaign ?? null,
    since,
    until,
    previousSince: previous.since,
    previousUntil: previous.until,
    hourly,
    nowHour: range === 'today' ? clock.hourAt(now) : null,
    totals: over(span),
    previous: over(
      until === clock.dayAt(now) ? sameTime(previousSpan, fetchedAt - span.from) : previousSpan,
    ),
    series: series(pointsOf({ since, until }, clock).filter(({ from }) => from < now)),
    previousSeries: series(pointsOf(previous, clock)),
    campaigns: levels.flatMap(({ campaigns }) => campaigns),
    ads: levels.flatMap(({ ads }) => ads),
    byDay: series(daysOf({ since, until }, clock)),
    byAgeGender: byAgeGender(books, span).map(({ tally, ...row }) => ({
      ...row,
      metrics: metrics(tally),
    })),
    byCountry: byCountry(books, span).map(({ tally, ...row }) => ({
      ...row,
      metrics: metrics(tally),
    })),
    firstParty: withShopOrders
      ? { available: true }
      : { available: false, reason: 'shop_not_connected' },
    fetchedAt: new Date(fetchedAt).toISOString(),
  }
}

function totalOf(books: AccountBooks[], span: Span) {
  const total = emptyTally()
  for (const { total: totalOver } of books) addTally(total, totalOver(span))
  return total
}

/**
 * A period that is not over is compared with the same length of time. Otherwise the sales would
 * seem to fall every morning.
 */
const sameTime = ({ from }: Span, elapsed: number): Span => ({
  from,
  to: from + elapsed,
  isPart: true,
})

interface Point extends Span {
  at: string
}

const daysOf = (window: DayWindow, clock: AccountClock): Point[] =>
  daysBetween(window.since, window.until).map((day) => ({
    at: day,
    ...spanOf({ since: day, until: day }, clock),
  }))

/**
 * Returns the hours of a period. "2026-03-10T14:00" is the hour that begins at that time on the
 * account's clock.
 */
function hoursOf({ since, until }: DayWindow, clock: AccountClock): Point[] {
  const { from, to } = spanOf({ since, until }, clock)
  return Array.from({ length: Math.round((to - from) / HOUR_MS) }, (_, hour) => {
    const begin = from + hour * HOUR_MS
    const shown = String(clock.hourAt(begin)).padStart(2, '0')
    return { at: `${since}T${shown}:00`, from: begin, to: begin + HOUR_MS }
  })
}
