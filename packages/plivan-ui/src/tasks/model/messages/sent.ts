import type { ErrorCode } from '@plivan/contract/error-codes.ts'

/** What became of the operator's words. */
export interface Sent {
  sent: boolean
  /** What they were for the service. Null for what is not reported. */
  intent: 'message' | 'gate_note' | 'new_round' | 'explain' | 'edit' | null
  errorKind?: ErrorCode | undefined
}

export const NOT_SENT: Sent = { sent: false, intent: null }
