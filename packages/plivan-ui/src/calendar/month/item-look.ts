import { type IconName, isIconName } from '../../kit/look/icon.tsx'
import type { Tone } from '../../kit/look/tones.ts'
import { CALENDAR_COPY } from '../calendar-copy.ts'
import type { CalendarItem } from './calendar-item.ts'

export interface ItemBadge {
  label: string
  tone: Tone
}

const TONES: Record<CalendarItem['kind'], Tone> = {
  send: 'cyan',
  post: 'pink',
  deadline: 'amber',
  holiday: 'violet',
}

const STATUS_TONES: Record<CalendarItem['status'], Tone> = {
  scheduled: 'blue',
  planned: 'neutral',
  draft: 'neutral',
  sent: 'green',
  posted: 'green',
}

export const calendarTone = ({ kind }: CalendarItem) => TONES[kind]

export function calendarIcon({ kind, ch }: CalendarItem): IconName {
  if (kind === 'send') return ch === 'sms' ? 'sms' : 'mail'
  if (kind === 'post') return iconName(ch, 'send')
  return kind === 'deadline' ? 'clock' : 'flag'
}

/** Returns null for deadlines and holidays, which have no badge. */
export const calendarBadge = ({ kind, status }: CalendarItem): ItemBadge | null =>
  kind === 'send' || kind === 'post'
    ? { label: CALENDAR_COPY.statuses[status], tone: STATUS_TONES[status] }
    : null

export const tileTone = (tone: Tone | ''): Tone => tone || 'neutral'
export const badgeTone = (tone: Tone | ''): Tone => tone || 'neutral'

export const iconName = (name: string, fallback: IconName = 'calendar'): IconName =>
  isIconName(name) ? name : fallback

export const itemHint = ({ title, time }: CalendarItem) => [title, time].filter(Boolean).join(' · ')
