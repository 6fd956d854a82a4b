import type { DraftTheme } from './draft.ts'

/** The days from ordering the videos to running the first ad. */
const MAKING_DAYS = 5
/** The days from a customer's order to its delivery. */
const SHIPPING_DAYS = 7

const SUNDAY = 0
const THURSDAY = 4

/** The nth of a weekday in a month. `month` counts from 0. */
const nthWeekday = (year: number, month: number, weekday: number, nth: number) => {
  const first = new Date(year, month, 1).getDay()
  return new Date(year, month, 1 + ((weekday - first + 7) % 7) + 7 * (nth - 1))
}

/** The day that a theme leads up to, in the operator's time zone. */
function themeDay(themeId: string, year: number) {
  switch (themeId) {
    case 'valentines':
      return new Date(year, 1, 14)
    case 'mothers':
      return nthWeekday(year, 4, SUNDAY, 2)
    case 'halloween':
      return new Date(year, 9, 31)
    case 'black-friday': {
      const thanksgiving = nthWeekday(year, 10, THURSDAY, 4)
      return new Date(year, 10, thanksgiving.getDate() + 1)
    }
    case 'xmas':
      return new Date(year, 11, 25)
    default:
      return undefined
  }
}

/** The last day to order for the theme's next date, or undefined if that day has passed. */
function orderByDate({ id, custom }: DraftTheme, now: Date) {
  if (custom) return undefined
  const today = new Date(now.getFullYear(), now.getMonth(), now.getDate())
  const next = [now.getFullYear(), now.getFullYear() + 1]
    .map((year) => themeDay(id, year))
    .find((day) => day && day >= today)
  const last = next && beforeDay(next, MAKING_DAYS + SHIPPING_DAYS)
  return last && last >= today ? last : undefined
}

const beforeDay = (day: Date, days: number) =>
  new Date(day.getFullYear(), day.getMonth(), day.getDate() - days)

const DAY = { month: 'short', day: 'numeric' } as const
const SHORT_DAY = new Intl.DateTimeFormat('en-US', DAY)
const DAY_AND_YEAR = new Intl.DateTimeFormat('en-US', { ...DAY, year: 'numeric' })

/**
 * "Dec 13", as in the scripts. If the theme's date has only just passed, with the year: "Dec 13,
 * 2027".
 */
export function orderByLabel(theme: DraftTheme, now = new Date()) {
  const day = orderByDate(theme, now)
  if (!day) return undefined
  const isNextYears = day.getFullYear() > now.getFullYear()
  const isFar = day > new Date(now.getFullYear(), now.getMonth() + 10, now.getDate())
  return (isNextYears && isFar ? DAY_AND_YEAR : SHORT_DAY).format(day)
}
