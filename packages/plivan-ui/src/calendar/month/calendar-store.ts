import { create } from 'zustand'
import { type ActionResult, NOTHING } from '../../core/actions/action-result.ts'
import { mockNow } from '../../data/entry/page-clock.ts'
import type { IconName } from '../../kit/look/icon.tsx'
import { isoDate } from '../../lib/dates.ts'
import { CALENDAR_COPY as COPY } from '../calendar-copy.ts'
import { EVENING, RIGHT_AWAY } from '../entry/send-days.ts'
import type { CalendarItem, CalendarSeed } from './calendar-item.ts'
import {
  bareTime,
  type YearMonth,
  formatCalendarDate,
  monthAway,
  monthOf,
  nextThursday,
  nextTuesday,
  whenToKey,
} from './dates.ts'

export type CalendarResult = ActionResult<{ itemId?: string; icon: IconName }>

export interface SendCard {
  title: string
  /** "Right away", or a day and a time such as "Tue, Oct 6 · 6:00 pm". */
  when?: string
  subject?: string
  purpose?: string
  audience?: string
  n?: number
  tentpole?: string
}

export interface PostCard {
  title: string
  when?: string
  creative?: string
  channels?: string[]
}

interface CalendarState extends CalendarSeed {
  view: 'month' | 'list'
  /** The month that the operator is viewing; null for the current one. */
  cursor: YearMonth | null
  /** The number of the last item that was added here. */
  seq: number
}

export type CalendarStore = ReturnType<typeof createCalendarStore>

/** Holds the contents of the calendar until the operator signs out. */
export function createCalendarStore(seedOf: (now: Date) => CalendarSeed) {
  const seeded = (now: Date): CalendarState => {
    const seed = seedOf(now)
    return { ...seed, view: 'month', cursor: null, seq: seed.items.length }
  }
  const store = create<CalendarState>(() => seeded(mockNow()))
  const { getState, setState } = store

  function add(item: Omit<CalendarItem, 'id'>, prefix: 'e' | 'p', message: string): CalendarResult {
    const seq = getState().seq + 1
    const itemId = `${prefix}-${seq}`
    setState(({ items }) => ({ seq, items: [...items, { id: itemId, ...item }] }))
    return { ok: true, itemId, message, icon: 'calendar' }
  }

  /** Changes an item if it still exists. */
  function change(itemId: string, next: Partial<CalendarItem>) {
    setState(({ items }) => ({
      items: items.map((item) => (item.id === itemId ? { ...item, ...next } : item)),
    }))
  }

  const itemOf = (itemId: string) => getState().items.find(({ id }) => id === itemId)

  return Object.assign(store, {
    reset: (now = mockNow()) => setState(seeded(now), true),
    setView: (view: CalendarState['view']) => setState({ view }),
    /** Moves one month back or ahead; 0 returns to the current month. */
    go(step: -1 | 0 | 1) {
      if (step === 0) return setState({ cursor: null })
      const now = mockNow()
      const cursor = monthAway(getState().cursor ?? monthOf(now), step, now)
      if (cursor) setState({ cursor })
    },

    addSend(card: SendCard): CalendarResult {
      const { when = RIGHT_AWAY, purpose = 'Email', audience, n, tentpole } = card
      const now = mockNow()
      const atOnce = when === RIGHT_AWAY
      const [day = '', ...time] = when.split(' · ')
      const sub = [purpose, audience?.toLowerCase(), n === undefined ? '' : COPY.people(n)]
      const item = {
        d: atOnce ? isoDate(now) : whenToKey(when, now),
        kind: 'send',
        ch: 'email',
        title: card.subject || card.title.replace(/^[^:]*: /, ''),
        sub: sub.filter(Boolean).join(' · '),
        status: atOnce ? 'sent' : 'scheduled',
        time: atOnce ? COPY.justNow : COPY.bestSlot(time.join(' · ') || EVENING),
        result: atOnce ? COPY.sendingNow : '',
        ...(tentpole && { tentpole }),
      } as const
      return add(item, 'e', atOnce ? COPY.toasts.sent : COPY.toasts.sendScheduled(day))
    },

    addPost({ title, when = '', creative, channels = ['Instagram'] }: PostCard): CalendarResult {
      const now = mockNow()
      const atOnce = when.toLowerCase().includes(RIGHT_AWAY.toLowerCase())
      const item = {
        d: atOnce ? isoDate(now) : postDay(when, now),
        kind: 'post',
        ch: 'instagram',
        title: creative || title.replace(/ · (posted|scheduled)$/, ''),
        sub: COPY.captionApproved(channels.join(' + ')),
        status: atOnce ? 'posted' : 'scheduled',
        time: atOnce ? COPY.justNow : EVENING,
        result: atOnce ? COPY.postingNow : '',
      } as const
      return add(item, 'p', atOnce ? COPY.toasts.posted : COPY.toasts.postScheduled)
    },

    move(itemId: string): CalendarResult {
      if (!itemOf(itemId)) return NOTHING
      const d = nextTuesday(mockNow())
      change(itemId, { d, time: COPY.bestSlot(EVENING), status: 'scheduled' })
      const message = COPY.toasts.moved(`${formatCalendarDate(d)} ${EVENING}`)
      return { ok: true, message, icon: 'calendar' }
    },

    remove(itemId: string): CalendarResult {
      if (!itemOf(itemId)) return NOTHING
      setState(({ items }) => ({ items: items.filter(({ id }) => id !== itemId) }))
      return { ok: true, message: COPY.toasts.deleted, icon: 'trash' }
    },

    sendTest: (email?: string): CalendarResult => ({
      ok: true,
      message: COPY.detail.testSent(email),
      icon: 'mail',
    }),

    /**
     * Sends a scheduled item immediately. An item that is not scheduled yet is scheduled for its
     * day.
     */
    sendNow(itemId: string): CalendarResult {
      const item = itemOf(itemId)
      if (!item) return NOTHING
      if (item.status !== 'scheduled') {
        change(itemId, { status: 'scheduled' })
        const when = [formatCalendarDate(item.d), bareTime(item.time)].filter(Boolean).join(' · ')
        return { ok: true, message: COPY.toasts.scheduled(when), icon: 'check-circle' }
      }
      const isPost = item.kind === 'post'
      change(itemId, {
        status: isPost ? 'posted' : 'sent',
        d: isoDate(mockNow()),
        time: COPY.justNow,
        result: isPost ? COPY.postingNow : COPY.sendingNow,
      })
      const message = isPost
        ? COPY.postingNow
        : COPY.toasts.sendingTo(item.sub.split(' · ').at(-1) ?? '')
      return { ok: true, message, icon: 'check-circle' }
    },
  })
}

function postDay(when: string, now: Date) {
  if (when.includes('Tue')) return nextTuesday(now)
  return when.includes('Thu') ? nextThursday(now) : isoDate(now)
}
