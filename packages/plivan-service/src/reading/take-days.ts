import type { Sentence } from '@plivan/contract/reading/sentence.ts'
import { addDays } from '../meta/figures/account-clock.ts'
import type { DayWindow } from '../meta/figures/window.ts'

const MONTH_NAMES =
  'January February March April May June July August September October November December'.split(' ')
const MONTHS = MONTH_NAMES.map((name) => name.toLowerCase())
const WEEKDAYS = 'sunday monday tuesday wednesday thursday friday saturday'.split(' ')

/** The name of a month in lower case, as part of a regular expression. */
export const MONTH = `(?:${MONTHS.join('|')}|sept|${MONTHS.map((name) => name.slice(0, 3)).join('|')})`
const DATE = String.raw`(?:\d{1,2}(?:st|nd|rd|th)?|first)`
/** A day or a month, which can also begin or end a longer period. */
const POINT = String.raw`(?:the day before yesterday|\d+ days? ago|yesterday|today|the \d{1,2}(?:st|nd|rd|th)(?! ?(?:of )?${MONTH})|(?:the )?(?:start|beginning) of (?:the|this) (?:week|month|year)|(?:(?:the )?${DATE}(?: of)? ${MONTH}|${MONTH} (?:the )?${DATE}(?!\d)|(?:last )?${MONTH})(?:,? 20\d\d)?|(?:last )?(?:${WEEKDAYS.join('|')}))`
export const DAY_NAMES = new RegExp(
  String.raw`\b(?:(?:last|this|past) (?:week|month|year|weekend)|${POINT})(?![\p{L}\p{N}])`,
  'gu',
)
const TO = '(?:and|to|until|till|through|-|–)'
const phrase = (words: string) =>
  new RegExp(
    String.raw`(?:\b(?:on|in|for|during|over|of|from|within|between|all) )?(?:the )?\b${words}(?![\p{L}\p{N}])`,
    'u',
  )

type Read = (calendar: Calendar, ...groups: string[]) => DayWindow

/** How people name days, the longest phrases first. */
const PHRASES: readonly (readonly [RegExp, Read])[] = [
  [
    phrase(`(${DATE}) ?${TO} ?(?:the )?(${DATE})(?: of)? (${MONTH})`),
    ({ between }, from, to, month) => between(`${from} ${month}`, `${to} ${month}`),
  ],
  [
    phrase(`(${MONTH}) (${DATE}) ?${TO} ?(${DATE})`),
    ({ between }, month, from, to) => between(`${from} ${month}`, `${to} ${month}`),
  ],
  [
    phrase(`(?<!between (?:the )?)(${POINT}) and (${POINT})`),
    ({ both }, one, other) => both(one, other),
  ],
  [phrase(`(${POINT}) ${TO} (${POINT})`), ({ between }, from, to) => between(from, to)],
  [phrase(`since (${POINT})`), ({ between }, from) => between(from, 'today')],
  [
    phrase(`first (?:week|(\\d+) days) (?:of|in) (${MONTH})`),
    ({ between }, days, month) => between(`1 ${month}`, `${days || 7} ${month}`),
  ],
  [phrase('week before last'), ({ week }) => week(2)],
  [
    phrase('(?:last|past|previous) (\\d+) (day|week|month)s?'),
    ({ days }, count, unit) => days(Number(count) * (LENGTHS[unit ?? ''] ?? 1)),
  ],
  [phrase('past (week|month|year)'), ({ days }, unit) => days(LENGTHS[unit ?? ''] ?? 1)],
  [phrase('(?:last|previous) week'), ({ week }) => week(1)],
  [phrase('(?:so far )?this week(?: so far)?'), ({ week }) => week(0)],
  [phrase('(?:last|previous) month'), ({ month }) => month(1)],
  [
    phrase('(?:so far |until now )?this month(?: so far| until now)?|month to date|mtd'),
    ({ month }) => month(0),
  ],
  [phrase('last year'), ({ year }) => year(1)],
  [phrase('(?:so far )?this year(?: so far)?|year to date|ytd'), ({ year }) => year(0)],
  [phrase('this weekend'), ({ thisWeekend }) => thisWeekend()],
  [phrase('(?:last |past )?weekend'), ({ weekend }) => weekend()],
  [phrase(`(${POINT})`), ({ pointOf }, point) => pointOf(point)],
  [phrase(String.raw`(20\d\d)`), ({ yearOf }, year) => yearOf(Number(year))],
]

const NUMERIC = /(?<![\d/])(\d{1,2})\/(\d{1,2})(?![\d/])/g

/** "12/24" can only be December 24, but "12/05" is May 12 to some. */
const meantBy = (one = '', other = '') => [
  ...new Set(
    [
      [one, other],
      [other, one],
    ].flatMap(([month, day]) => {
      const name = MONTH_NAMES[Number(month) - 1]
      return name && Number(day) <= 31 ? `${name} ${Number(day)}` : []
    }),
  ),
]

/**
 * A date such as "on 15.9." Without "on" or "since", it may be a return on ad spend or an amount of
 * money.
 */
const DOTTED = /(?<=\b(?:on|since) )(\d{1,2})\.(\d{1,2})\b(?![.,]?\d)\.?/gi

/** Writes dates with the month's name when they can mean only one day. */
export const datesInWords = (text: string) =>
  text
    .replace(NUMERIC, (written, one: string, other: string) => {
      const [day = written, another] = meantBy(one, other)
      return another ? written : day
    })
    .replace(DOTTED, (written, day: string, month: string) => {
      const name = MONTH_NAMES[Number(month) - 1]
      return name ? `${name} ${Number(day)}` : written
    })

/** Asks which day is meant if a text has an ambiguous date such as "12/05". */
export function askWhichDay(words: string) {
  const [[written, one, other] = []] = words.matchAll(NUMERIC)
  const [day, another] = meantBy(one, other)
  return another && `Does ${written} mean ${day} or ${another}?`
}

const LENGTHS: Readonly<Record<string, number>> = { day: 1, week: 7, month: 30, year: 365 }

type Calendar = ReturnType<typeof calendarOn>

/**
 * Takes the days that a sentence names out of it. The period ends today at the latest, because
 * there are no later figures.
 */
export function takeDays(sentence: Sentence, today: string): DayWindow | undefined {
  const calendar = calendarOn(today)
  for (const [pattern, read] of PHRASES) {
    const taken = sentence.take(pattern)
    if (!taken) continue
    const days = read(calendar, ...taken.groups.map((group = '') => group))
    if (days.since && days.until) return days
    sentence.putBack(taken)
    return undefined
  }
  return undefined
}

/** For days that do not exist, such as February 31, or that are in the future. */
const NO_DAY: DayWindow = { since: '', until: '' }

function calendarOn(today: string) {
  const ago = (days: number) => addDays(today, -days)
  const weekday = new Date(today).getUTCDay()
  const one = (day: string) => ({ since: day, until: day })
  const untilToday = ({ since, until }: DayWindow) => ({
    since,
    until: until > today ? today : until,
  })

  /** Whole weeks begin on Monday. */
  function week(back: number) {
    const monday = ago(((weekday + 6) % 7) + 7 * back)
    return untilToday({ since: monday, until: addDays(monday, 6) })
  }
  function month(back: number) {
    const [year = 0, now = 0] = today.split('-').map(Number)
    const begins = (place: number) => new Date(Date.UTC(year, place, 1)).toISOString().slice(0, 10)
    return untilToday({ since: begins(now - 1 - back), until: addDays(begins(now - back), -1) })
  }
  const thisYear = Number(today.slice(0, 4))
  const yearOf = (number: number) =>
    number > thisYear ? NO_DAY : untilToday({ since: `${number}-01-01`, until: `${number}-12-31` })
  const year = (back: number) => yearOf(thisYear - back)

  const weekend = () => ({ since: ago((weekday || 7) + 1), until: ago(weekday || 7) })

  /** The latest day or month of this name that has begun. */
  function pointOf(words: string): DayWindow {
    const [said = '', written] = words.split(/,? (?=20\d\d$)/)
    if (written) {
      const days = calendarOn(`${written}-12-31`).pointOf(said.replace('last ', ''))
      return days.since > today ? NO_DAY : untilToday(days)
    }
    if (words === 'today') return one(today)
    if (words === 'yesterday') return one(ago(1))
    if (words === 'the day before yesterday') return one(ago(2))
    const [, days] = /^(\d+) days? ago$/.exec(words) ?? []
    if (days) return one(ago(Number(days)))
    if (/(?:start|beginning) of/.test(words)) {
      const begun = words.endsWith('week') ? week(0) : words.endsWith('month') ? month(0) : year(0)
      return one(begun.since)
    }
    const named = WEEKDAYS.findIndex((name) => words.endsWith(name))
    if (named >= 0) return one(ago((weekday - named + 7) % 7 || 7))
    const place = MONTHS.findIndex((name) => words.search(`\\b${name.slice(0, 3)}`) >= 0)
    // In December, "last December" is a year ago.
    const thisOne = words.startsWith('last ') ? 12 : 0
    const back = place < 0 ? 0 : (Number(today.slice(5, 7)) - 1 - place + 12) % 12 || thisOne
    const [date] = /\d+/.exec(words.replace('first', '1')) ?? []
    if (!date) return month(back)
    const day = (place < 0 ? [0, 1, 2] : [back, back + 12])
      .map((months) => addDays(month(months).since, Number(date) - 1))
      .find((each) => each <= today && Number(each.slice(8)) === Number(date))
    return day ? one(day) : NO_DAY
  }

  function between(from: string, to: string): DayWindow {
    const [{ since }, { until }] = [pointOf(from), pointOf(to)]
    if (!until || since <= until) return { since, until }
    // "March to May 2025" names the year once. In January, "January to December" means last year.
    const isBeforeEnd = / 20\d\d$/.test(to) || addDays(until, 1) === since
    if (isBeforeEnd) return { since: calendarOn(until).pointOf(from).since, until }
    // On a Wednesday, the end of "Monday to Friday" is in the future.
    return { since, until: today }
  }

  /** "November and October" are one period, in either order. */
  function both(one: string, other: string) {
    const isTurned = addDays(pointOf(other).until || today, 1) === pointOf(one).since
    return isTurned ? between(other, one) : between(one, other)
  }

  return {
    pointOf,
    week,
    month,
    year,
    yearOf,
    between,
    both,
    /** Full days, ending yesterday. */
    days: (count: number) => ({ since: ago(count), until: ago(1) }),
    weekend,
    /** On a Saturday or Sunday, this weekend has begun. On other days, the last one is meant. */
    thisWeekend: () =>
      weekday % 6 === 0 ? { since: ago(weekday === 0 ? 1 : 0), until: today } : weekend(),
  }
}

const dayNames = new Intl.DateTimeFormat('en-US', {
  month: 'short',
  day: 'numeric',
  timeZone: 'UTC',
})
const yearNames = new Intl.DateTimeFormat('en-US', {
  month: 'short',
  day: 'numeric',
  year: 'numeric',
  timeZone: 'UTC',
})

/** Such as "on Dec 3" or "from Dec 3 to Dec 9". */
export function daysInWords({ since, until }: DayWindow, today: string) {
  const names = since.slice(0, 4) === today.slice(0, 4) ? dayNames : yearNames
  const [first, last] = [since, until].map((day) => names.format(new Date(day)))
  return since === until ? `on ${first}` : `from ${first} to ${last}`
}
