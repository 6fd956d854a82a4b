import type { InsightsReply } from '@plivan/contract/records/insights.ts'
import { daysInWords } from '../../reading/take-days.ts'
import { addDays } from '../figures/account-clock.ts'
import type { DayWindow } from '../figures/window.ts'
import type { AdBooks } from './ad-books.ts'
import { moneyIn, type NamedRow } from './figures-in-words.ts'
import { type Figure, kindOfFigure, type Metrics } from './figures.ts'
import type { Insights } from './insights-answer.ts'

interface Comparison {
  figure: Figure | undefined
  against: DayWindow | undefined
  of: NamedRow | undefined
}

/** What a figure is now, and what it was in other days. */
export function compared(
  { figure = 'purchaseValue', against, of }: Comparison,
  now: Insights,
  books: AdBooks,
): InsightsReply {
  const isSame = against?.since === now.since && against.until === now.until
  // "Last Wednesday", said of a Wednesday, is a week before it.
  const back = (day: string) => addDays(day, isSame ? -7 : 0)
  const days = against
    ? { since: back(against.since), until: back(against.until) }
    : { since: now.previousSince, until: now.previousUntil }
  const then = against || of ? books.over(days) : undefined
  const before = of
    ? [...(then?.campaigns ?? []), ...(then?.ads ?? [])].find(({ name }) => name === of.name)
        ?.metrics
    : (then?.totals ?? now.previous)
  const after = of?.metrics ?? now.totals
  const { currency } = now
  const kind = kindOfFigure(figure)
  const write = (metrics: Metrics | undefined) => {
    const value = metrics && kind.of(metrics)
    return value == null ? 'nothing' : kind.write(value, currency)
  }
  const money = moneyIn(currency)
  const [whenNow, whenThen] = [now, days].map((each) => daysInWords(each, books.today))
  const text = `${kind.say(`**${write(after)}**`, of && `**${of.name}**`)} ${whenNow}, and ${write(before)} ${whenThen}`
  return {
    text: `${text}${differenceOf(kind.of(after), before && kind.of(before))}.`,
    bullets: before
      ? [
          `Sales: ${money(before.purchaseValue)} → ${money(after.purchaseValue)}`,
          `Spend: ${money(before.spend)} → ${money(after.spend)}`,
          `Purchases: ${before.purchases} → ${after.purchases}`,
        ]
      : [],
  }
}

function differenceOf(now: number | null | undefined, before: number | null | undefined) {
  if (!before || now == null) return ''
  const percent = Math.round((100 * (now - before)) / before)
  return percent === 0 ? ', the same' : `, ${Math.abs(percent)}% ${percent > 0 ? 'more' : 'less'}`
}
