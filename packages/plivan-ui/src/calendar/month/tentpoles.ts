import { addDays } from '../../kit/filters/days.ts'
import { isoDate } from '../../lib/dates.ts'
import { CALENDAR_COPY } from '../calendar-copy.ts'
import type { CalendarItem, DateKey, Tentpole } from './calendar-item.ts'
import { daysUntil, formatCalendarDate } from './dates.ts'

const COPY = CALENDAR_COPY.tentpoles

/** The purpose of an email that is planned for an occasion. */
export const TENTPOLE_SEND_PURPOSE = 'Launch'

interface TentpoleData {
  items: readonly CalendarItem[]
  tentpoles: readonly Tentpole[]
}

export const tentpoleCards = ({ items, tentpoles }: TentpoleData, now: Date) =>
  tentpoles.map((tentpole) => {
    const days = daysUntil(tentpole.d, now)
    const drafted = tentpole.status.includes('drafted')
    const planned = drafted || items.some((item) => item.tentpole === tentpole.id)
    return {
      tentpole,
      days,
      when: COPY.when(formatCalendarDate(tentpole.d, 'day'), days),
      badge: {
        label: planned && !drafted ? COPY.planned : tentpole.status,
        tone: planned ? ('green' as const) : ('amber' as const),
      },
    }
  })

export type TentpoleCard = ReturnType<typeof tentpoleCards>[number]

interface LeadStep {
  words: string
  /** The number of days before the occasion. */
  before: number
}

const LEAD_STEPS: Record<string, LeadStep[]> = {
  't-hw': [
    { words: 'videos by', before: 28 },
    { words: 'email by', before: 5 },
  ],
  't-bf': [
    { words: 'images by', before: 42 },
    { words: 'email by', before: 2 },
  ],
  't-xm': [{ words: 'last order', before: 10 }],
  't-vd': [{ words: 'videos by', before: 21 }],
}

const PORTRAITS_TAKE = 'Portraits take 7 working days'
const SEARCHES_RISE = 'Searches for pet portraits rise 3× from mid-January'

/** Lists what has to be ready by which date, without the steps whose date has passed. */
export function tentpoleLead(id: string, d: DateKey, now?: Date) {
  const today = now && isoDate(now)
  const steps = (LEAD_STEPS[id] ?? []).flatMap(({ words, before }) => {
    const day = addDays(d, -before)
    return today && day < today ? [] : `${words} ${formatCalendarDate(day, 'day')}`
  })
  const lead = steps.join(' · ')
  if (id === 't-xm') return lead ? `${PORTRAITS_TAKE}: ${lead}` : PORTRAITS_TAKE
  if (id === 't-vd') return [SEARCHES_RISE, ...steps].join(' · ')
  return steps.map((step) => step.charAt(0).toUpperCase() + step.slice(1)).join(' · ')
}

/** Extracts the occasion from a title: "Black Friday" from "Videos ready for Black Friday". */
export const occasionOf = (title: string) => title.split(' for ').at(-1)?.trim() || title
