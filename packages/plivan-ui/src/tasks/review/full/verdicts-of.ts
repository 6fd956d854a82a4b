import type { PanelCard } from '../panel/panel-model.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import { canAskChange, canSkip, categoryOf } from '../verdicts/verdict-rights.ts'

const COPY = REVIEW_COPY.refused

interface Standing {
  /** The chat is archived, or has gone on to another round. */
  disabled: boolean
  /** A verdict on the result is on its way. */
  isBusy: boolean
  /** The message box is asking what should change in the result. */
  isEdited: boolean
  /** Notes on the result wait to be sent. */
  hasNotes: boolean
  /** The product category that the operator has picked but not sent yet. */
  chosen: string | null
}

/** What can be decided on a result now. */
export function verdictsOf(
  { variant, ticket, waits }: Pick<PanelCard, 'variant' | 'ticket' | 'waits'>,
  { disabled, isBusy, isEdited, hasNotes, chosen }: Standing,
) {
  const { status, name } = variant
  const takesVerdicts = waits && !disabled
  const isPending = takesVerdicts && status === 'pending'
  const category = categoryOf(variant, chosen)
  /** Why it cannot be approved yet. */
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
