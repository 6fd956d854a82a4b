import type { InsightsQuery } from '@plivan/contract/records/insights.ts'

interface AskedDays {
  query: InsightsQuery
  /** The same days in words. */
  title: string
}

const WEEK = 7
const MONTH = 30
const MOST_DAYS = 365
const SPAN = /\b(?:last|past|previous|in|for) (\d{1,3}) (day|week|month)s?\b/i

/** The days that a question names, of which `today` is the latest. */
export function askedDays(question: string, today: string): AskedDays | undefined {
  const asks = (words: RegExp) => words.test(question)
  const [, count = '', unit = ''] = SPAN.exec(question) ?? []
  if (count) {
    const length = { day: 1, week: WEEK, month: MONTH }[unit.toLowerCase()] ?? 1
    return lastDays(Math.min(Math.max(Number(count) * length, 1), MOST_DAYS))
  }
  if (asks(/\btoday\b|\bright now\b/i)) return daysOf('today', 'Today')
  if (asks(/\byesterday\b/i)) return daysOf('yesterday', 'Yesterday')
  const date = new Date(today)
  if (asks(/\bthis week\b/i)) {
    // A week begins on Monday, and is compared with the same days of the one before.
    return sinceDays((date.getUTCDay() + 6) % WEEK, 'This week', 'week')
  }
  if (asks(/\bthis month\b/i)) return sinceDays(date.getUTCDate() - 1, 'This month')
  return asks(/\b(?:last|past) month\b/i) ? lastDays(MONTH) : undefined
}

/** Says which days the figures of a page count, where the question names others. */
export function noteOnDays(question: string, range: string, today: string) {
  const asked = askedDays(question, today)
  if (!asked || asked.query.range === range) return ''
  const counted = range.replace(/^last_(\d+)d/, 'the last $1 days').replaceAll('_', ' ')
  return ` This counts ${counted}, as the page does.`
}

function lastDays(days: number) {
  return daysOf(`last_${days}d`, `Last ${days} days`)
}

/** Where a question names no days. */
export const LAST_WEEK = lastDays(WEEK)

/** Today, and the full days before it. */
const sinceDays = (days: number, title: string, compare?: InsightsQuery['compare']) =>
  daysOf(days === 0 ? 'today' : `last_${days}d_and_today`, title, compare)

function daysOf(
  range: string,
  title: string,
  compare: InsightsQuery['compare'] = 'period',
): AskedDays {
  return { query: { range, attribution: 'click_7d', compare }, title }
}
