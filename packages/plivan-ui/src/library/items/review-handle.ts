import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { VARIANT_STEPS, type VariantStep } from '@plivan/contract/records/variant.ts'
import type { AccountData } from '../../core/store/plivan-state.ts'
import type { ReviewQueue } from '../../work/results/review-queue.ts'
import { chatLibraryHeld } from './tile-tag.ts'

/** Identifies the result to which a verdict on an item applies. */
export interface ReviewHandle {
  /** The `id` of the chat or job, not its `remoteId`. */
  ticketId: string
  variantId: string
  step: VariantStep
}

/** Null if the item is not waiting for a verdict. */
export function reviewHandleOf(
  item: LibraryItem,
  queue: ReviewQueue,
  tickets: AccountData['tickets'],
): ReviewHandle | null {
  if (!chatLibraryHeld(item, queue)) return null
  const { variantId } = item
  const waiting = item.media === 'video' ? queue.videos : queue.pictures
  const found = waiting.find(
    (result) =>
      result.variantId === variantId &&
      (item.media === 'video' || result.remoteId === item.ticketId),
  )
  const variant = found && tickets[found.ticketId]?.variants.find(({ id }) => id === variantId)
  const step = VARIANT_STEPS.find((known) => known === variant?.step)
  return found && step ? { ticketId: found.ticketId, variantId, step } : null
}
