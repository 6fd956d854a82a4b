import type { PlivanEventType } from '@plivan/contract/events.ts'
import type { IconName } from '../../kit/look/icon.tsx'
import type { cardTone } from '../../work/reading/ticket-reading.ts'

type CardTone = ReturnType<typeof cardTone>

export interface NotificationLook {
  ico: IconName
  tone: CardTone
}

/** The events that cause a notification. The others only report progress. */
const EVENT_LOOKS: Partial<Record<PlivanEventType, NotificationLook>> = {
  'execution.completed': { ico: 'check-circle', tone: 'green' },
  'execution.failed': { ico: 'alert', tone: 'red' },
  'analysis.failed': { ico: 'alert', tone: 'red' },
  'agent.asked': { ico: 'message', tone: 'amber' },
  'execution.waiting_input': { ico: 'message', tone: 'amber' },
  'execution.waiting_review': { ico: 'eye', tone: 'amber' },
  'plan.proposed': { ico: 'sparkle', tone: 'amber' },
  'analysis.uncertain': { ico: 'sparkle', tone: 'amber' },
  'analysis.meta_limit': { ico: 'alert', tone: 'amber' },
  'agent.replied': { ico: 'message', tone: 'blue' },
}

const LOOKS = new Map<string, NotificationLook>(Object.entries(EVENT_LOOKS))

/** Undefined if the event causes no notification. */
export const notificationLook = (type: string) => LOOKS.get(type)

/** The icons of rows that summarise the news of a chat instead of showing one event. */
export const STATUS_ICONS: Record<CardTone, IconName> = {
  amber: 'message',
  red: 'alert',
  green: 'check-circle',
  blue: 'play',
  neutral: 'tasks',
}
