import type { PanelCard } from '../panel/panel-model.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import { canAskChange, canSkip, categoryOf } from '../verdicts/verdict-rights.ts'

const COPY = REVIEW_COPY.refused

interface Standing {
  /** Whether the chat is archived or has moved on to another round. */
  disabled: boolean
  /** Whether a verdict on the result is being sent. */
  isBusy: boolean
  /** Whether the message box is asking what to change in the result. */
  isEdited: boolean
  /** Whether the result has unsent notes. */
  hasNotes: boolean
  /** The product category that the operator has picked but not sent yet. */
  chosen: string | null
}

/** The decisions that are currently available for a result. */
export function verdictsOf(
  { variant, ticket, waits }: Pick<PanelCard, 'variant' | 'ticket' | 'waits'>,
  { disabled, isBusy, isEdited, hasNotes, chosen }: Standing,
) {
  const { status, name } = variant
  const takesVerdicts = waits && !disabled
  const isPending = takesVerdicts && status === 'pending'
  const category = categoryOf(variant, chosen)
  /** Why the result cannot be approved yet. */
  function firstOf() {
    if (category.needs) return COPY.category[category.needs]
    if (hasNotes) return COPY.hasNotes(name)
    return isEdited ? COPY.isEdited : null
  }
  const first = firstOf()
  const isChangeable = takesVerdicts && !isBusy && canAskChange(ticket, variant)
  return {
    isPending,
    category,
    first,
    canApprove: isPending && !isBusy && first === null,
    isChangeable,
    canAsk: isChangeable && !isEdited,
    canSkip: takesVerdicts && !isBusy && canSkip(variant) && (isPending || status === 'failed'),
  }
}
