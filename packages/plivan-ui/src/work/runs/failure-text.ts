import {
  type ExecutionFailureCause,
  type ExecutionFailureCode,
  SERVICE_FAULT_CAUSES,
} from '@plivan/contract/records/execution.ts'
import { FAILURE_COPY } from './failure-copy.ts'

/** The failure fields that runs, events and single videos have in common. */
export interface Failure {
  failureCode?: ExecutionFailureCode | null | undefined
  failureCause?: ExecutionFailureCause | null | undefined
  creditsReturned?: number | null | undefined
  creditsHeld?: number | null | undefined
  creditsNeeded?: number | null | undefined
  creditsLeft?: number | null | undefined
}

/** Whether the service caused the failure. Such a run starts again at no extra cost. */
export const isOurs = ({ failureCause }: Failure) =>
  SERVICE_FAULT_CAUSES.some((cause) => cause === failureCause)

export type FailureKind =
  | 'credits'
  | 'not_allowed'
  | 'ours'
  | 'too_long'
  | 'page'
  | 'could_not_start'
  | 'not_finished'

/** These codes take precedence over the failure's cause. */
const CODES: Partial<Record<ExecutionFailureCode, FailureKind>> = {
  not_enough_credits: 'credits',
  page_blocked: 'page',
  page_unreachable: 'page',
  could_not_start: 'could_not_start',
}

const CAUSES: Partial<Record<ExecutionFailureCause, FailureKind>> = {
  content_not_allowed: 'not_allowed',
  took_too_long: 'too_long',
}

export function failureKind(failure: Failure): FailureKind {
  const { failureCode: code, failureCause: cause } = failure
  // A fault of the service takes precedence over its consequences.
  if (isOurs(failure)) return 'ours'
  const kind = (code && CODES[code]) ?? (cause && CAUSES[cause])
  return kind ?? (code === 'restarted' ? 'ours' : 'not_finished')
}

/** The keys of both the sentence and the short reason in `FAILURE_COPY`. */
const REASONS = {
  credits: 'notEnoughCredits',
  not_allowed: 'notAllowed',
  ours: 'ours',
  too_long: 'tooLong',
  page: 'page',
  could_not_start: 'couldNotStart',
  not_finished: 'notFinished',
} as const satisfies Record<FailureKind, keyof typeof FAILURE_COPY.short>

/** A failure in the operator's words, in one sentence. */
export function failureText(failure: Failure) {
  const kind = failureKind(failure)
  const short = kind === 'credits' ? shortfall(failure) : null
  return short
    ? FAILURE_COPY.notEnoughCreditsOf(short.needed, short.left)
    : FAILURE_COPY[REASONS[kind]]
}

export const failureReason = (failure: Failure) => FAILURE_COPY.short[REASONS[failureKind(failure)]]

export const shortfall = ({ creditsNeeded: needed, creditsLeft: left }: Failure) =>
  needed != null && left != null ? { needed, left } : null
