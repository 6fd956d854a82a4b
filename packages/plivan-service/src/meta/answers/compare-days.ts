import type { InsightsReply } from '@plivan/contract/records/insights.ts'
import { daysInWords } from '../../reading/take-days.ts'
import { addDays, daysBetween } from '../figures/account-clock.ts'
import type { DayWindow } from '../figures/window.ts'
import type { AdBooks } from './ad-books.ts'
import { moneyIn, type NamedRow } from './figures-in-words.ts'
import { type Figure, kindOfFigure } from './figures.ts'
import type { Insights } from './insights-answer.ts'
import { rowsIn } from './named-rows.ts'
import { mostChanged, reasonOf } from './why-changed.ts'

interface Comparison {
  figure: Figure | undefined
  against: DayWindow | undefined
  of: NamedRow | undefined
}

/** Compares a figure with that of other days, and names the reason for the difference. */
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
  const write = (value: number) => kind.write(value, currency)
  const whenNow = daysInWords(now, books.today)
  const whenThen = `${daysInWords(days, books.today)}${days.untilHour === undefined ? '' : ' up to the same hour'}`
  function tell() {
    const [value, former] = [kind.of(after), before && kind.of(before)]
    if (value == null) return `There was nothing to count ${whenNow}.`
    const said = `${kind.say(`**${write(value)}**`, of && `**${of.name}**`)} ${whenNow}`
    return former == null
      ? `${said}. There was nothing to count ${whenThen}.`
      : `${said}, ${differenceOf(value, former)} ${write(former)} ${whenThen}.`
  }
  const text = tell()
  if (!before) return { text, bullets: [] }

  const money = moneyIn(currency)
  const isOnSales = figure === 'purchaseValue'
  const isSame = differenceOf(after.purchaseValue, before.purchaseValue) === SAME
  const reason = isOnSales && !isSame ? reasonOf(after, before) : ''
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

/**
 * If the current period is not over, shortens the other one to the same number of days, and its
 * last day to the same number of hours.
 */
function soFar(days: DayWindow, now: DayWindow, { today, hours }: AdBooks): DayWindow {
  if (now.until !== today || days.until === today) return days
  const until = addDays(days.since, daysBetween(now.since, today).length - 1)
  return until > days.until ? days : { since: days.since, until, untilHour: hours }
}

const SAME = 'about the same as the'

function differenceOf(now: number, before: number) {
  // There is no percentage of zero or of a negative value.
  if (before <= 0) return 'against'
  const percent = Math.round((100 * (now - before)) / before)
  return percent === 0 ? SAME : `${Math.abs(percent)}% ${percent > 0 ? 'more' : 'less'} than the`
}
