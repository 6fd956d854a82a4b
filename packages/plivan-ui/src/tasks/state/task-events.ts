import { type EventProperties, track } from '../../core/analytics/track.ts'
import { taskEventDetails } from '../entry/review-gate-events.ts'

/** Reports actions in a chat. The events tell the state that the chat had when this was called. */
export function taskEvents(ticketId: string) {
  const details = taskEventDetails(ticketId)
  return (name: string, properties: EventProperties = {}) =>
    track(name, { ...details, ...properties })
}
