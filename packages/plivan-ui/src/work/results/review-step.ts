import { EXECUTION_IN_FLIGHT, type TicketExecution } from '@plivan/contract/records/execution.ts'
import type { Ticket } from '@plivan/contract/records/ticket.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { IMAGE_STEP, VIDEO_LAST_GATE } from '../constants.ts'
import { stepIndex } from '../runs/steps.ts'
import { foldVariants } from './fold-variants.ts'

type Reviewed = Pick<Ticket, 'execution' | 'variants'>

/** The results of the step under review, one card each, and the results of earlier steps. */
export const reviewCards = (ticket: Reviewed) =>
  splitVariants(foldVariants(ticket.variants), reviewStep(ticket))

/** The step under review: the run's gate, or else the latest step with results. */
export function reviewStep({ execution, variants }: Reviewed) {
  if (execution.status === 'waiting_review' && execution.gate) return execution.gate
  return variants.reduce<string | null>(
    (furthest, { step }) =>
      furthest === null || stepIndex(step) > stepIndex(furthest) ? step : furthest,
    null,
  )
}

export function splitVariants(variants: readonly Variant[], step: string | null) {
  const isCard = (variant: Variant) => step === null || stepIndex(variant.step) >= stepIndex(step)
  return {
    cards: variants.filter(isCard),
    earlier: variants.filter((variant) => !isCard(variant)),
  }
}

export type VariantGroup = 'review' | 'generating' | 'done'

/** The group in which a result's card is listed. */
export function variantGroup(
  { status, step }: Pick<Variant, 'status' | 'step'>,
  execution: Pick<TicketExecution, 'status'>,
): VariantGroup {
  if (!EXECUTION_IN_FLIGHT.includes(execution.status)) return 'done'
  const isWaiting = execution.status === 'waiting_review'
  switch (status) {
    case 'pending':
      return 'review'
    case 'failed':
      return isWaiting ? 'review' : 'done'
    case 'declined':
      return isWaiting ? 'review' : 'generating'
    case 'rendering':
      return 'generating'
    case 'approved':
      // An approved video or picture is finished, even while the run changes another one.
      return isWaiting || step === VIDEO_LAST_GATE || step === IMAGE_STEP ? 'done' : 'generating'
    case 'skipped':
    case 'done':
      return 'done'
  }
}
