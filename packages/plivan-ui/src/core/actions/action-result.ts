import { type ApprovalHold, ApprovalHoldSchema } from '@plivan/contract/records/approval.ts'
import { isAbortError } from '../errors/abort.ts'
import {
  errorMessage,
  isNotSent,
  isPlivanApiError,
  isUnreadableAnswer,
  refusalDetails,
} from '../errors/api-error.ts'

/** The result of an operator's action. Its `message` is written for the operator. */
export type ActionResult<Done = object> = ActionDone<Done> | ActionNotDone

type ActionDone<Done> = Done & {
  ok: true
  message?: string
  /** The page to open next. */
  route?: string
  undo?: () => Promise<ActionResult>
}

export type ActionNotDone =
  /** There was nothing to do, or the action is already running. Show no message. */
  | { ok: false; why: 'nothing' }
  | { ok: false; why: 'refused'; message: string; error: unknown }
  /** The change waits for an approver. If `partly` is set, only the rest of the change does. */
  | {
      ok: false
      why: 'held'
      message: string
      hold: ApprovalHold
      error: unknown
      partly?: boolean
    }
  /**
   * No readable answer arrived, so the change may have been made. Read the data before trying
   * again.
   */
  | { ok: false; why: 'unknown'; message: string; error: unknown }

export const NOTHING = { ok: false, why: 'nothing' } as const satisfies ActionNotDone

/** Converts the outcome of a request that changes something into a result. Never rejects. */
export const resultOf = <Value>(change: Promise<Value>): Promise<ActionResult<{ value: Value }>> =>
  change.then((value) => ({ ok: true, value }), refusalOf)

/** Returns the result of an action whose request failed. */
export function refusalOf(error: unknown): ActionNotDone {
  // The operator has cancelled the action or signed out.
  if (isAbortError(error)) return NOTHING
  const message = errorMessage(error)
  if (isUnanswered(error)) return { ok: false, why: 'unknown', message, error }
  const hold = refusalDetails(ApprovalHoldSchema, error)
  return hold
    ? { ok: false, why: 'held', message, hold, error }
    : { ok: false, why: 'refused', message, error }
}

/**
 * Whether the server sent no readable answer, or Meta did not answer the server. False for a
 * request that never left this computer, because it has changed nothing.
 */
export const isUnanswered = (error: unknown) =>
  isUnreadableAnswer(error) ||
  (isPlivanApiError(error) && error.code === 'UPSTREAM_UNAVAILABLE' && !isNotSent(error))
