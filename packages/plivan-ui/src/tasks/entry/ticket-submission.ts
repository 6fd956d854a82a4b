import { startTimer } from '../../core/analytics/timer.ts'
import { errorCodeOf, type EventProperties, track } from '../../core/analytics/track.ts'
import { isNetworkError } from '../../core/errors/api-error.ts'

/** Reports once what became of a new chat that is being sent. */
export function ticketSubmission(fields: EventProperties) {
  const elapsed = startTimer()
  let told = false

  function tell(outcome: EventProperties) {
    if (told) return
    told = true
    track('ticket_submitted', { ...fields, ...outcome, latency_ms: elapsed() })
  }

  return {
    created: (ticketId: string) => tell({ outcome: 'created', ticket_id: ticketId }),
    failed: (cause: unknown) =>
      tell({
        outcome: 'failed',
        reason: isNetworkError(cause) ? 'network' : 'server_error',
        error_code: errorCodeOf(cause),
      }),
    /** The draft itself could not be sent. */
    invalid: (code: string) =>
      tell({ outcome: 'failed', reason: 'draft_invalid', error_code: code }),
  }
}
