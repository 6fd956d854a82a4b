import { FEATURE_LATER, type FeatureSwitches } from '../../core/feature-later.ts'
import { CALENDAR_COPY } from '../calendar-copy.ts'
import type { ActionId, CalendarDetail } from './calendar-detail.ts'
import type { CalendarItem } from './calendar-item.ts'
import type { CalendarMonth } from './calendar-month.ts'

type Kind = CalendarItem['kind']

const KIND_FEATURE: Record<Kind, keyof FeatureSwitches> = {
  send: 'listScheduledSends',
  post: 'postToSocial',
  holiday: 'occasionsCalendar',
  deadline: 'occasionsCalendar',
}

const ACTION_FEATURE: Record<Exclude<ActionId, 'close'>, keyof FeatureSwitches> = {
  delete: 'scheduleSend',
  'send-test': 'scheduleSend',
  move: 'scheduleSend',
  now: 'sendNow',
  plan: 'occasionsCalendar',
  data: 'sendResults',
}

const calendarKindShown = (kind: Kind, flags: FeatureSwitches = FEATURE_LATER) =>
  flags[KIND_FEATURE[kind]]

export const calendarItemShown = ({ kind }: Pick<CalendarItem, 'kind'>, flags?: FeatureSwitches) =>
  calendarKindShown(kind, flags)

export const shownCalendarMonth = (
  month: CalendarMonth,
  flags?: FeatureSwitches,
): CalendarMonth => ({
  ...month,
  cells: month.cells.map((cell) => ({
    ...cell,
    items: cell.items.filter((item) => calendarItemShown(item, flags)),
  })),
})

/** Leaves out actions whose features are switched off, but always keeps a way to close. */
export function shownCalendarDetail(
  detail: CalendarDetail | null,
  flags: FeatureSwitches = FEATURE_LATER,
): CalendarDetail | null {
  if (!detail || !calendarItemShown(detail.item, flags)) return null
  const actions = detail.actions.filter(({ id }) => id === 'close' || flags[ACTION_FEATURE[id]])
  const close = { id: 'close', label: CALENDAR_COPY.detail.close, primary: false } as const
  return { ...detail, actions: actions.length > 0 ? actions : [close] }
}

const { legend } = CALENDAR_COPY.month

const ALL_LEGEND = [
  { key: 'send', label: legend.send, swatch: 'cyan' },
  { key: 'post', label: legend.post, swatch: 'pink' },
  { key: 'campaign', label: legend.campaign, swatch: 'blue' },
  { key: 'deadline', label: legend.deadline, swatch: 'amber' },
  { key: 'holiday', label: legend.holiday, swatch: 'violet' },
] as const

export const LEGEND = ALL_LEGEND.filter(({ key }) => key === 'campaign' || calendarKindShown(key))
