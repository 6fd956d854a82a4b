import type { VariantStep } from '@plivan/contract/records/variant.ts'
import type { ReviewVideo } from '../../work/results/review-queue.ts'
import { sendVerdict } from '../../work/results/send-verdict.ts'

/** Sends the operator's verdict on one result, and updates the chat's state on every page. */
export const reviewVideo = (
  { ticketId, variantId, version }: Pick<ReviewVideo, 'ticketId' | 'variantId' | 'version'>,
  verdict: 'approve' | 'decline' | 'skip',
  step: VariantStep,
  message?: string,
) =>
  sendVerdict(ticketId, verdict, {
    variantIds: [variantId],
    step,
    ...(verdict === 'approve' && { version }),
    ...(message && { message, chosen: true }),
  })
