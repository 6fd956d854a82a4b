import type { CalendarItem, CalendarSeed, Tentpole } from '../../calendar/month/calendar-item.ts'
import { keyOf, nextTuesday } from '../../calendar/month/dates.ts'
import { tentpoleLead } from '../../calendar/month/tentpoles.ts'
import { addDays } from '../../kit/filters/days.ts'
import { isoDate } from '../../lib/dates.ts'

/** The sample shop's calendar, with dates relative to today. */
export function seedCalendar(now: Date): CalendarSeed {
  const inDays = (days: number) => addDays(isoDate(now), days)
  const tentpoles = TENTPOLES.map(({ dayIn, ...tentpole }): Tentpole => {
    const d = nextDay(dayIn, now)
    return { ...tentpole, d, lead: tentpoleLead(tentpole.id, d, now) }
  })
  return {
    items: [
      send('s-1', inDays(-9), 'New: ocean greens', 'Newsletter · subscribers · 412 people', {
        status: 'sent',
        time: '6:00 pm',
        result: '$640 in sales',
      }),
      { ...GIFT_SEASON, ...giftSeasonEmail(now) },
      send('s-2', inDays(4), 'Starter Kit is back', 'Back in stock · asked for it · 58 people', {
        ch: 'sms',
        status: 'scheduled',
        time: '9:00 am',
      }),
      post('p-1', inDays(-3), 'Grouting, one minute', 'posted'),
      post('p-2', inDays(6), 'Sunset Wall Mosaic, before and after', 'scheduled'),
      occasion('d-1', inDays(12), 'deadline', 'Videos ready for the gift season'),
      ...tentpoles.map(({ id, d, name }) => occasion(`h-${id}`, d, 'holiday', name)),
    ],
    campaigns: [
      { id: 'cal-pets', name: 'Pet lovers · Reels', from: inDays(-32), to: null },
      { id: 'cal-kits', name: 'Starter Kit', from: inDays(-18), to: inDays(-5) },
      { id: 'cal-gifts', name: 'Gift season', from: inDays(-3), to: inDays(24) },
    ],
    tentpoles,
    bestTimes: [
      { label: 'Tue 6 pm', opened: 47 },
      { label: 'Sun 10 am', opened: 41 },
      { label: 'Thu 6 pm', opened: 37 },
      { label: 'Mon 9 am', opened: 25 },
    ],
  }
}

/**
 * Keeps the gift season email in the current month: on the Tuesday after next if possible, or else
 * on the next one. If no Tuesday is left, it gets the last one, which may be in the past.
 */
function giftSeasonEmail(now: Date): Pick<CalendarItem, 'd' | 'status'> {
  const lastDay = isoDate(new Date(now.getFullYear(), now.getMonth() + 1, 0))
  const best = nextTuesday(now)
  const d = [addDays(best, 7), best].find((day) => day <= lastDay)
  if (d) return { d, status: 'draft' }
  const lastTuesday = addDays(best, -7)
  return { d: lastTuesday, status: lastTuesday < isoDate(now) ? 'sent' : 'draft' }
}

type Rest = Partial<CalendarItem> & Pick<CalendarItem, 'status'>

const send = (id: string, d: string, title: string, sub: string, rest: Rest): CalendarItem => ({
  id,
  d,
  kind: 'send',
  ch: 'email',
  title,
  sub,
  time: '',
  result: '',
  ...rest,
})

const GIFT_SEASON = send('s-gift', '', 'Gifts made of glass', 'Launch · past buyers · 96 people', {
  status: 'draft',
  time: '6:00 pm',
})

const post = (
  id: string,
  d: string,
  title: string,
  status: 'posted' | 'scheduled',
): CalendarItem => ({
  id,
  d,
  kind: 'post',
  ch: 'instagram',
  title,
  sub: 'Instagram · caption approved',
  status,
  time: '6:00 pm',
  result: '',
})

const occasion = (
  id: string,
  d: string,
  kind: 'deadline' | 'holiday',
  title: string,
): CalendarItem => ({
  id,
  d,
  kind,
  ch: '',
  title,
  sub: '',
  status: 'planned',
  time: '',
  result: '',
})

const TENTPOLES = [
  {
    id: 't-hw',
    name: 'Halloween',
    status: 'No videos yet',
    why: 'Ad prices rise in late October.',
    dayIn: (year: number) => keyOf(year, 9, 31),
  },
  {
    id: 't-bf',
    name: 'Black Friday',
    status: '2 images drafted',
    why: 'The Starter Kit sold four times a usual week last year.',
    dayIn: blackFriday,
  },
  {
    id: 't-xm',
    name: 'Christmas',
    status: 'Not started',
    why: 'Most portraits of the year are gifts.',
    dayIn: (year: number) => keyOf(year, 11, 15),
  },
  {
    id: 't-vd',
    name: 'Valentine’s Day',
    status: 'Not started',
    why: 'People give a portrait of the pet they share.',
    dayIn: (year: number) => keyOf(year, 1, 14),
  },
]

/** The day after the fourth Thursday of November. */
function blackFriday(year: number) {
  const firstThursday = 1 + ((4 - new Date(year, 10, 1).getDay() + 7) % 7)
  return keyOf(year, 10, firstThursday + 22)
}

function nextDay(dayIn: (year: number) => string, now: Date) {
  const day = dayIn(now.getFullYear())
  return day < isoDate(now) ? dayIn(now.getFullYear() + 1) : day
}
