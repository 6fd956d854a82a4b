import type { InsightsReply } from '@plivan/contract/records/insights.ts'
import { daysInWords } from '../../reading/take-days.ts'
import { addDays, daysBetween } from '../figures/account-clock.ts'
import type { DayWindow } from '../figures/window.ts'
import type { AdBooks } from './ad-books.ts'
import { moneyIn, type NamedRow } from './figures-in-words.ts'
import { type Figure, kindOfFigure, type Metrics } from './figures.ts'
import type { Insights } from './insights-answer.ts'
import { rowsIn } from './named-rows.ts'
import { mostChanged, reasonOf } from './why-changed.ts'

interface Comparison {
  figure: Figure | undefined
  against: DayWindow | undefined
  of: NamedRow | undefined
}

/** What a figure is now, what it was in other days, and what made the difference. */
export function compared(
  { figure = 'purchaseValue', against, of }: Comparison,
  now: Insights,
  books: AdBooks,
): InsightsReply {
  const days = soFar(against ?? { since: now.previousSince, until: now.previousUntil }, now, books)
  const then = books.over(days)
  const before = of ? rowNamed(of.name, then)?.metrics : then.totals
  const after = of?.metrics ?? now.totals
  const { currency } = now
  const kind = kindOfFigure(figure)
  const write = (metrics: Metrics | undefined) => {
    const value = metrics && kind.of(metrics)
    return value == null ? 'nothing' : kind.write(value, currency)
  }
  const whenNow = daysInWords(now, books.today)
  const whenThen = `${daysInWords(days, books.today)}${days.untilHour === undefined ? '' : ' up to the same hour'}`
  const said = kind.say(`**${write(after)}**`, of && `**${of.name}**`)
  const difference = differenceOf(kind.of(after), before && kind.of(before))
  const text = `${said} ${whenNow}, and ${write(before)} ${whenThen}${difference}.`
  if (!before) return { text, bullets: [] }

  const money = moneyIn(currency)
  const isOnSales = figure === 'purchaseValue'
  const reason = isOnSales && difference !== SAME ? reasonOf(after, before) : ''
  return {
    text: `${text}${reason && ` ${reason}`}`,
    bullets: [
      ...(reason && !of ? mostChanged(now, then) : []),
      ...(isOnSales
        ? []
        : [`Sales: ${money(before.purchaseValue)} → ${money(after.purchaseValue)}`]),
      `Spend: ${money(before.spend)} → ${money(after.spend)}`,
      `Purchases: ${[before, after].map((each) => each.purchases.toLocaleString('en-US')).join(' → ')}`,
    ],
  }
}

const rowNamed = (name: string, insights: Insights) =>
  rowsIn(insights).find((row) => row.name === name)

/** Days that are not over are compared with as many days, and as many hours of the last one. */
function soFar(days: DayWindow, now: DayWindow, { today, hours }: AdBooks): DayWindow {
  if (now.until !== today || days.until === today) return days
  const until = addDays(days.since, daysBetween(now.since, today).length - 1)
  return until > days.until ? days : { since: days.since, until, untilHour: hours }
}

const SAME = ', the same'

function differenceOf(now: number | null | undefined, before: number | null | undefined) {
  if (!before || now == null) return ''
  const percent = Math.round((100 * (now - before)) / before)
  return percent === 0 ? SAME : `, ${Math.abs(percent)}% ${percent > 0 ? 'more' : 'less'}`
}
