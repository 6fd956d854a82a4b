import type { VariantStep } from '@plivan/contract/records/variant.ts'
import { sendVerdict } from '../../work/results/send-verdict.ts'

/** Sends the operator's verdict on one result, and updates the chat's state on every page. */
export const reviewVideo = (
  ticketId: string,
  verdict: 'approve' | 'decline' | 'skip',
  variantId: string,
  step: VariantStep,
  message?: string,
) =>
  sendVerdict(ticketId, verdict, {
    variantIds: [variantId],
    step,
    ...(message && { message, chosen: true }),
  })
