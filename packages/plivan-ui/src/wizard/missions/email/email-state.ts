import { nextSendDays, sendSlot } from '../../../calendar/entry/send-days.ts'
import type { EmailCard, MissionPreset } from '../../entry/missions.ts'
import type { Slot } from '../frame/slot-list.tsx'
import { missionsCopy } from '../missions-copy.ts'
import type { EmailDraft } from './email-draft.ts'

const COPY = missionsCopy.email

const BACK_IN_STOCK = 'Back in stock'
export const EMAIL_PURPOSES = [BACK_IN_STOCK, 'Newsletter', 'Launch', 'Sale', 'Thank you'] as const

/** No service has a shop's email addresses yet, so these are the audiences of the sample shop. */
export const AUDIENCES = [
  { name: 'Subscribers', n: 412 },
  { name: 'Customers', n: 238 },
  { name: 'Asked for it', n: 58 },
] as const
const DEFAULT_AUDIENCE = 'Subscribers'
const BACK_AUDIENCE = 'Asked for it'

export const audienceSizeOf = (audience: string) =>
  AUDIENCES.find(({ name }) => name === audience)?.n ?? 0

export interface EmailState {
  purpose: string
  audience: string
  /** The chosen time, in the words that the calendar reads. */
  when: string
}

/** The times at which the email can be sent. A day that was already picked comes first. */
export function emailSlots(now: Date, picked?: string): Slot[] {
  const { tuesday, thursday } = nextSendDays(now)
  const slots = [
    { value: sendSlot(tuesday), sub: COPY.bestSlot, suggested: true },
    { value: sendSlot(thursday), sub: COPY.nextSlot, suggested: false },
    { value: COPY.rightAway, sub: COPY.rightAwaySub, suggested: false },
  ]
  return !picked || slots.some(({ value }) => value === picked)
    ? slots
    : [{ value: picked, sub: COPY.pickedDay, suggested: false }, ...slots]
}

export function openingEmail(now: Date, preset: MissionPreset): EmailState {
  const { date, audience } = preset
  const isPlanned = preset.from === 'calendar'
  const purpose = EMAIL_PURPOSES.find((one) => one === preset.purpose)
  const isForAll = purpose ? purpose !== BACK_IN_STOCK : isPlanned
  return {
    purpose: purpose ?? (isPlanned ? 'Newsletter' : BACK_IN_STOCK),
    audience: audience ?? (isForAll ? DEFAULT_AUDIENCE : BACK_AUDIENCE),
    when: whenOf(now, isPlanned, date),
  }
}

function whenOf(now: Date, isPlanned: boolean, date: string | undefined) {
  if (date) return sendSlot(date)
  return isPlanned ? sendSlot(nextSendDays(now).tuesday) : COPY.rightAway
}

export function emailCard(
  { purpose, audience, when }: EmailState,
  { subject }: Pick<EmailDraft, 'subject'>,
  tentpole?: string,
): EmailCard {
  return {
    type: 'email',
    title: COPY.card(purpose, subject),
    sub: when === COPY.rightAway ? COPY.cardSent : COPY.cardScheduled(when),
    col: 'done',
    when,
    n: audienceSizeOf(audience),
    subject,
    audience,
    purpose,
    ...(tentpole && { tentpole }),
  }
}
