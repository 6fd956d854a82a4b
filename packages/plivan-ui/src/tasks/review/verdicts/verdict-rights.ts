import type { Ticket } from '@plivan/contract/records/ticket.ts'
import {
  isOtherCategory,
  otherCategoryLabel,
  type Variant,
} from '@plivan/contract/records/variant.ts'
import { isProductSample } from '../../../work/runs/steps.ts'

type Judged = Pick<Variant, 'status' | 'step'>

/** Whether the run waits for a verdict on results of this step. */
export const isAtGate = ({ execution }: Pick<Ticket, 'execution'>, { step }: { step: string }) =>
  execution.status === 'waiting_review' && (!execution.gate || execution.gate === step)

/** A product sample cannot be skipped, because the run needs to know its product. */
export const canSkip = (variant: { step: string }) => !isProductSample(variant)

/**
 * Whether a change can be requested: for a result that waits for a verdict, or for a failed one
 * that is not a product sample.
 */
export const canAskChange = (ticket: Pick<Ticket, 'execution'>, variant: Judged) =>
  isAtGate(ticket, variant) &&
  (variant.status === 'pending' || (variant.status === 'failed' && canSkip(variant)))

interface Category {
  choices: NonNullable<Variant['choices']> | null
  selected: string | null
  otherPicked: boolean
  /** What the operator must still do before the sample can be approved. */
  needs: 'pick' | 'type' | null
}

/** The category that a new product's sample asks for. `chosen` is the operator's unsent choice. */
export function categoryOf(
  variant: Pick<Variant, 'choices' | 'status' | 'step'>,
  chosen: string | null,
): Category {
  const asks = isProductSample(variant) && (variant.choices?.options.length ?? 0) > 0
  const choices = (asks && variant.choices) || null
  const selected = chosen ?? choices?.selected ?? null
  const otherPicked = isOtherCategory(selected)
  const isOpen = choices !== null && variant.status === 'pending'
  const isUntyped = otherPicked && otherCategoryLabel(selected) === null
  const missing = selected === null ? 'pick' : isUntyped ? 'type' : null
  return { choices, selected, otherPicked, needs: isOpen ? missing : null }
}
