import { EXECUTION_IN_FLIGHT } from '@plivan/contract/records/execution.ts'
import type { Plan } from '@plivan/contract/records/plan.ts'
import { hasJobs, type Ticket, type TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import type { Media, Variant } from '@plivan/contract/records/variant.ts'
import type { AccountData } from '../../../core/store/plivan-state.ts'
import { SAMPLE_STEP, VIDEO_LAST_GATE } from '../../../work/constants.ts'
import { pendingQuestion } from '../../../work/questions/pending-question.ts'
import type { JobRow } from '../../../work/reading/job-rows.ts'
import { gatePending } from '../../../work/results/to-review.ts'
import { planKind, planOfRun } from '../plans/plan-kind.ts'

/** A job of the chat's latest round, and what it makes. */
export interface RoundJob {
  kind: Media | null
  /** Null until the job's ticket has been read. */
  ticket: Ticket | null
  /** Whether the round ended without the job. */
  gone: boolean
}

/** Steps that show a new product before the run makes anything with it. */
const SAMPLE_STEPS: readonly string[] = ['onboarding', SAMPLE_STEP]

function jobKind(
  { label }: JobRow['job'],
  parentPlan: Plan | null,
  snapshot: TicketSnapshot | null,
): Media | null {
  const plans = snapshot?.plans ?? []
  const own = planKind(planOfRun(plans) ?? plans.at(-1))
  const step = parentPlan?.planSteps.find(
    (planned) => label === planned.label || label.startsWith(`${planned.label} · `),
  )
  const media = step?.args.media
  const planned = media === 'video' || media === 'image' ? media : null
  const made = snapshot?.ticket.variants.find((variant) => !SAMPLE_STEPS.includes(variant.step))
  return own ?? planned ?? made?.media ?? null
}

export function roundJobsOf(
  plans: readonly Plan[],
  rows: readonly JobRow[],
  snapshots: AccountData['snapshots'],
): RoundJob[] {
  const plan = planOfRun(plans)
  return rows.map(({ job, ticket, state }) => {
    const snapshot = (ticket && snapshots[ticket.id]) || null
    return {
      kind: jobKind(job, plan, snapshot),
      ticket: snapshot?.ticket ?? ticket,
      gone: state === 'missing',
    }
  })
}

/** Whether the round makes both videos and pictures. */
export const isMixedRound = (jobs: readonly RoundJob[]) =>
  jobs.some(({ kind }) => kind === 'video') && jobs.some(({ kind }) => kind === 'image')

function videoBeforeFinalReview({ ticket, gone }: RoundJob) {
  if (!ticket) return !gone
  const { execution, variants } = ticket
  if (!EXECUTION_IN_FLIGHT.includes(execution.status)) return false
  if (execution.status === 'waiting_review' && execution.gate === VIDEO_LAST_GATE) return false
  const isFinal = ({ step, status, version }: Variant) =>
    step === VIDEO_LAST_GATE && (status !== 'rendering' || version > 1)
  return !variants.some(isFinal)
}

const NOTHING_HELD: ReadonlySet<string> = new Set()

/** The jobs whose pictures are held back until the videos of a mixed round reach the final review. */
export function heldJobIds(jobs: readonly RoundJob[]): ReadonlySet<string> {
  const videosGoOn = jobs.some((job) => job.kind === 'video' && videoBeforeFinalReview(job))
  if (!isMixedRound(jobs) || !videosGoOn) return NOTHING_HELD
  const held = jobs.flatMap(({ kind, ticket }) =>
    kind === 'image' && ticket && EXECUTION_IN_FLIGHT.includes(ticket.execution.status)
      ? ticket.id
      : [],
  )
  return held.length > 0 ? new Set(held) : NOTHING_HELD
}

/** The jobs whose results the operator can review now. */
export function reviewableTickets(jobs: readonly RoundJob[]) {
  const held = heldJobIds(jobs)
  return jobs.flatMap(({ ticket }) =>
    ticket?.execution.status === 'waiting_review' && !held.has(ticket.id) ? ticket : [],
  )
}

export const hasReviewablePending = (jobs: readonly RoundJob[]) =>
  reviewableTickets(jobs).some((ticket) => gatePending(ticket).length > 0)

/** Whether a result at the run's gate has failed. */
export const gateHoldsFailed = ({ execution, variants }: Ticket) =>
  variants.some(({ status, step }) => status === 'failed' && step === execution.gate)

export interface GateTarget {
  ticketId: string
  variants: Variant[]
}

/** The results that a message in the chat refers to while they wait for review. */
export function gateNoteTargets(snapshot: TicketSnapshot, jobs: readonly RoundJob[]): GateTarget[] {
  if (pendingQuestion(snapshot)) return []
  const { ticket } = snapshot
  const tickets = hasJobs(ticket) ? reviewableTickets(jobs) : [ticket]
  return tickets.flatMap((reviewed) => {
    const variants = gatePending(reviewed)
    return variants.length > 0 ? { ticketId: reviewed.id, variants } : []
  })
}
