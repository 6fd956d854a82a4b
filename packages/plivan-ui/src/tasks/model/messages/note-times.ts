import type { PlivanEvent } from '@plivan/contract/events.ts'
import { formatDateTime } from '../../../lib/format-time.ts'

const UTC_STAMP = /\b(\d{4}-\d{2}-\d{2})[T ](\d{2}:\d{2}(?::\d{2}(?:\.\d+)?)?)(?:Z| UTC)(?!\w)/g

/** Writes the times of a note, which the server gives in UTC, on the operator's clock. */
export const localizeNoteTimes = (text: string) =>
  text.replace(
    UTC_STAMP,
    (stamp, day: string, time: string) => formatDateTime(`${day}T${time}Z`) || stamp,
  )

/** The service wrote down which button was pressed. Its other replies stand in the chat. */
export const isClickNote = ({ type, payload }: PlivanEvent) =>
  type === 'agent.replied' && typeof payload.click === 'string'
