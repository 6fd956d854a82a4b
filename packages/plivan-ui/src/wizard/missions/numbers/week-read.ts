import type { Insights, InsightsReply } from '@plivan/contract/records/insights.ts'

const WEEK_DAYS = 7
const WHY_BULLETS_MAX = 4
const BULLET_MARK = /^\s*[•*-]\s+/

type WeekInsights = Pick<Insights, 'byDay' | 'series' | 'totals' | 'previous'>

/** The figures that the mission shows for a week of ads. */
export function weekReadOf({ byDay, series, totals, previous }: WeekInsights) {
  const points = byDay.length > 0 ? byDay : series
  const days = points.slice(-WEEK_DAYS).map(({ at, metrics }) => ({
    d: weekdayOf(at),
    v: metrics.purchaseValue,
    orders: metrics.purchases,
    iso: at,
  }))
  const max = Math.max(0, ...days.map(({ v }) => v))
  const { spend, purchases: orders, purchaseValue: total } = totals
  return {
    days,
    total,
    previous: previous.purchaseValue,
    up: total - previous.purchaseValue,
    max,
    best: max > 0 ? days.find(({ v }) => v === max) : undefined,
    orders,
    previousOrders: previous.purchases,
    spend,
    previousSpend: previous.spend,
    cpo: orders > 0 ? spend / orders : undefined,
    aov: orders > 0 ? total / orders : undefined,
  }
}

export type WeekRead = ReturnType<typeof weekReadOf>

/** "Tue". The date is read as a local one, so that no time zone shifts the day. */
const weekdayOf = (at: string) =>
  new Date(`${at.slice(0, 10)}T00:00`).toLocaleDateString('en-US', { weekday: 'short' })

/** The text of an answer without its bullet points. */
export const withoutBullets = (text: string) =>
  text
    .split(/\r?\n/)
    .filter((line) => !BULLET_MARK.test(line))
    .join('\n')
    .trim()

/** The bullet points of an answer, which may also be written into its text. */
export function parseBullets({ text, bullets }: InsightsReply) {
  const own = bullets.map((bullet) => bullet.trim()).filter(Boolean)
  const marked = text
    .split(/\r?\n/)
    .filter((line) => BULLET_MARK.test(line))
    .map((line) => line.replace(BULLET_MARK, '').trim())
    .filter(Boolean)
  return (own.length > 0 ? own : marked).slice(0, WHY_BULLETS_MAX)
}
