import type { IconName } from '../../kit/look/icon.tsx'
import type { Tone } from '../../kit/look/tones.ts'
import { CALENDAR_COPY } from '../calendar-copy.ts'
import type { CalendarItem } from './calendar-item.ts'
import { bareTime, formatCalendarDate } from './dates.ts'
import { calendarBadge, calendarIcon, calendarTone, type ItemBadge } from './item-look.ts'

const COPY = CALENDAR_COPY.detail

export type ActionId = 'close' | 'delete' | 'send-test' | 'move' | 'now' | 'plan' | 'data'

export interface DetailAction {
  id: ActionId
  label: string
  primary: boolean
}

/** A calendar item with its details and actions. */
export interface CalendarDetail {
  item: CalendarItem
  tone: Tone | ''
  ico: IconName
  badge: ItemBadge | null
  rows: [label: string, value: string][]
  actions: DetailAction[]
}

export function calendarDetail(
  { items }: { items: readonly CalendarItem[] },
  itemId: string,
): CalendarDetail | null {
  const item = items.find(({ id }) => id === itemId)
  if (!item) return null
  return {
    item,
    tone: calendarTone(item),
    ico: calendarIcon(item),
    badge: calendarBadge(item),
    rows: rowsOf(item),
    actions: actionsOf(item),
  }
}

function rowsOf({ d, time, kind, ch, sub, result }: CalendarItem) {
  const { when, what, to, where, result: outcome } = COPY.rows
  const kindWord = kind === 'send' && ch === 'sms' ? COPY.kinds.sms : COPY.kinds[kind]
  const rows: [string, string][] = [
    [when, [formatCalendarDate(d, 'long'), bareTime(time)].filter(Boolean).join(' · ')],
    [what, kindWord],
    [kind === 'send' ? to : where, sub],
    [outcome, result],
  ]
  return rows.filter(([, value]) => value !== '')
}

const action = (id: ActionId, label: string, primary = false): DetailAction => ({
  id,
  label,
  primary,
})

/** The primary action comes last. */
function actionsOf({ kind, status }: CalendarItem) {
  const words = COPY.actions
  const close = action('close', COPY.close)
  const remove = action('delete', words.delete)
  if (kind === 'send' && status !== 'sent') {
    const now = status === 'scheduled' ? words.sendNow : words.schedule
    return [
      remove,
      action('send-test', words['send-test']),
      action('move', words.move),
      action('now', now, true),
    ]
  }
  if (kind === 'post' && status !== 'posted') return [remove, action('now', words.postNow, true)]
  if (kind === 'deadline') return [close, action('plan', words.startNow, true)]
  if (kind === 'holiday') return [close, action('plan', CALENDAR_COPY.tentpoles.plan, true)]
  return [close, action('data', words.data)]
}

export const actionHasSparkle = ({ id }: Pick<DetailAction, 'id'>) => id === 'plan'
