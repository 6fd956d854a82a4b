import type { ErrorCode } from '@plivan/contract/error-codes.ts'

/** The outcome of sending the operator's message. */
export interface Sent {
  sent: boolean
  /** The purpose of the message, as named in product events. Null when no event is reported. */
  intent: 'message' | 'gate_note' | 'new_round' | 'explain' | 'edit' | null
  errorKind?: ErrorCode | undefined
}

export const NOT_SENT: Sent = { sent: false, intent: null }
