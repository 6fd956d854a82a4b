import { ROUTES } from '../../core/routes.ts'
import { addDays, daysSinceMonday } from '../../kit/filters/days.ts'
import { isoDate } from '../../lib/dates.ts'
import { CALENDAR_COPY } from '../calendar-copy.ts'
import type { CalendarItem, CampaignSpan, DateKey } from './calendar-item.ts'
import { formatCalendarDate, keyOf } from './dates.ts'

const COPY = CALENDAR_COPY.month

/** The segment of a campaign's line on one day. */
export interface CampaignBar {
  campaignId: string
  name: string
  start: boolean
  /** Whether the campaign ends before its name is shown again. */
  end: boolean
  /** Whether this segment shows the campaign's name. */
  labelled: boolean
  /** How many days the line covers, starting with this one, before the name is shown again. */
  days: number
  hint: string
  route: string
}

interface BarSlot {
  lane: number
  /** Missing where the lane is free on this day. */
  bar?: CampaignBar
}

export interface DayCell {
  /** True for a day of the previous or next month. */
  other: boolean
  key: DateKey
  day: number
  today: boolean
  past: boolean
  items: CalendarItem[]
  bars: BarSlot[]
}

export interface CalendarMonth {
  title: string
  year: number
  month: number
  cells: DayCell[]
}

interface MonthData {
  items: readonly CalendarItem[]
  campaigns: readonly CampaignSpan[]
}

/** All weeks that contain days of the month, from Monday to Sunday. Months count from 0. */
export function calendarMonth(
  { items, campaigns }: MonthData,
  year: number,
  month: number,
  now: Date,
): CalendarMonth {
  const first = keyOf(year, month, 1)
  const last = isoDate(new Date(year, month + 1, 0))
  const monday = addDays(first, -daysSinceMonday(first))
  const sunday = addDays(last, 6 - daysSinceMonday(last))
  const lanes = campaignLanes(campaigns, monday, sunday)
  const today = isoDate(now)

  const cells: DayCell[] = []
  for (let key = monday; key <= sunday; key = addDays(key, 1)) {
    cells.push({
      other: key < first || key > last,
      key,
      day: Number(key.slice(8)),
      today: key === today,
      past: key < today,
      items: items.filter(({ d }) => d === key),
      bars: slotsOf(campaigns, lanes, key),
    })
  }
  const title = new Date(year, month, 1).toLocaleDateString('en-US', {
    month: 'long',
    year: 'numeric',
  })
  return { title, year, month, cells }
}

/**
 * Gives each campaign the first lane that is free on all its days, so that its line runs straight.
 * Campaigns that share a day never share a lane.
 */
export function campaignLanes(
  campaigns: readonly CampaignSpan[],
  firstKey: DateKey,
  lastKey: DateKey,
) {
  const placed: { from: DateKey; to: DateKey }[][] = []
  const lanes = new Map<string, number>()
  for (const { id, ...span } of campaigns) {
    const from = span.from > firstKey ? span.from : firstKey
    const to = span.to !== null && span.to < lastKey ? span.to : lastKey
    if (to < from) continue
    const free = placed.findIndex((lane) =>
      lane.every((other) => other.to < from || other.from > to),
    )
    const lane = free === -1 ? placed.length : free
    placed[lane] = [...(placed[lane] ?? []), { from, to }]
    lanes.set(id, lane)
  }
  return lanes
}

function slotsOf(
  campaigns: readonly CampaignSpan[],
  lanes: ReadonlyMap<string, number>,
  key: DateKey,
) {
  const slots: (BarSlot | undefined)[] = []
  for (const campaign of campaigns) {
    if (campaign.from > key || (campaign.to !== null && campaign.to < key)) continue
    const lane = lanes.get(campaign.id) ?? 0
    slots[lane] = { lane, bar: barOf(campaign, key) }
  }
  // An empty lane keeps its space, so that the lanes below stay aligned.
  return Array.from(slots, (slot, lane) => slot ?? { lane })
}

function barOf({ id, name, from, to, route }: CampaignSpan, key: DateKey): CampaignBar {
  const line = lineFrom(key, to)
  return {
    campaignId: id,
    name,
    start: from === key,
    end: line.at(-1) === to,
    labelled: from === key || beginsLine(key),
    days: line.length,
    hint: to ? COPY.campaignUntil(name, formatCalendarDate(to)) : COPY.campaignRunning(name),
    route: route ?? ROUTES.campaigns,
  }
}

/** True on the first day of a week or month, where every line starts again. */
const beginsLine = (key: DateKey) => key.endsWith('-01') || daysSinceMonday(key) === 0

/** The days from `from` until the campaign ends or its name is shown again. */
function lineFrom(from: DateKey, to: DateKey | null) {
  const days = [from]
  let next = addDays(from, 1)
  while (!beginsLine(next) && (to === null || next <= to)) {
    days.push(next)
    next = addDays(next, 1)
  }
  return days
}

const WEEK = 7

/** Removes lanes that are empty for a whole week, which would only be gaps between the others. */
export const withoutEmptyLanes = (cells: readonly DayCell[]) =>
  cells.map((cell, place) => {
    const monday = place - (place % WEEK)
    const week = cells.slice(monday, monday + WEEK)
    const taken = new Set(
      week.flatMap(({ bars }) => bars.flatMap(({ lane, bar }) => (bar ? lane : []))),
    )
    return { ...cell, bars: cell.bars.filter(({ lane }) => taken.has(lane)) }
  })
