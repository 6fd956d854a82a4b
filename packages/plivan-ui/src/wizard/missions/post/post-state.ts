import { dayLabel, EVENING, nextSendDays } from '../../../calendar/entry/send-days.ts'
import type { PostCard } from '../../entry/missions.ts'
import { missionsCopy } from '../missions-copy.ts'

const COPY = missionsCopy.post

export const POST_CHANNELS = ['Instagram', 'TikTok', 'Facebook', 'Pinterest'] as const

export interface PostState {
  creativeId: string
  /** The chosen channels, in the order in which they were switched on. */
  channels: readonly string[]
  /** The `value` of the chosen slot. */
  slot: string
  /** Empty while the proposed caption is used. */
  caption: string
}

/** The times at which a post can be published. The calendar reads the day from `value`. */
export function postSlots(now: Date) {
  const { tuesday, thursday } = nextSendDays(now)
  return [
    {
      value: `Tue ${EVENING} · ${COPY.bestSlot}`,
      sub: COPY.bestSlotSub(dayLabel(tuesday)),
      suggested: true,
    },
    { value: `Thu ${EVENING}`, sub: COPY.nextSlotSub(dayLabel(thursday)), suggested: false },
    { value: COPY.rightAway, sub: COPY.rightAwaySub, suggested: false },
  ]
}

export const slotWhen = (slot: string) => slot.split(' · ', 1)[0] ?? slot
export const isRightAway = (slot: string) => slotWhen(slot) === COPY.rightAway

export const openingPost = (creativeId: string, now: Date): PostState => ({
  creativeId,
  channels: ['Instagram', 'TikTok'],
  slot: postSlots(now)[0]?.value ?? COPY.rightAway,
  caption: '',
})

export const toggleChannel = (state: PostState, channel: string): PostState => ({
  ...state,
  channels: state.channels.includes(channel)
    ? state.channels.filter((one) => one !== channel)
    : [...state.channels, channel],
})

export const channelsText = ({ channels }: Pick<PostState, 'channels'>) => channels.join(' + ')

export function postCard(state: PostState, creative: { title: string }): PostCard {
  const day = slotWhen(state.slot)
  const now = isRightAway(state.slot)
  return {
    type: 'post',
    title: COPY.cardTitle(creative.title, now),
    sub: COPY.cardSub(day, now, channelsText(state)),
    col: now ? 'done' : 'waiting',
    tag: now ? '' : day.replace(':00', ''),
    when: state.slot,
    channels: [...state.channels],
    creative: creative.title,
  }
}
