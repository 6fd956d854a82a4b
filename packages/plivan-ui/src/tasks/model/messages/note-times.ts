import type { PlivanEvent } from '@plivan/contract/events.ts'
import { formatDateTime } from '../../../lib/format-time.ts'

const UTC_STAMP = /\b(\d{4}-\d{2}-\d{2})[T ](\d{2}:\d{2}(?::\d{2}(?:\.\d+)?)?)(?:Z| UTC)(?!\w)/g

/** Converts the UTC times in a note from the server to the operator's time zone. */
export const localizeNoteTimes = (text: string) =>
  text.replace(
    UTC_STAMP,
    (stamp, day: string, time: string) => formatDateTime(`${day}T${time}Z`) || stamp,
  )

/** Whether a reply only records which button was pressed. The chat shows the other replies. */
export const isClickNote = ({ type, payload }: PlivanEvent) =>
  type === 'agent.replied' && typeof payload.click === 'string'
