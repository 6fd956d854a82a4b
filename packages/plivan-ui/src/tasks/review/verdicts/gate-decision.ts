import { type Variant, VARIANT_STEPS } from '@plivan/contract/records/variant.ts'
import type { GateDecision } from '../../../work/reading/chat-events.ts'

interface Decided {
  verdict: 'approve' | 'decline' | 'skip'
  press: string
  declineReason?: string | undefined
  noteLength?: number
  pinsCount?: number
}

/** Describes a verdict on a chat's results for product events. */
export const gateDecision = (
  variants: readonly Variant[],
  { verdict, press, declineReason, noteLength = 0, pinsCount = 0 }: Decided,
): GateDecision => ({
  surface: 'task',
  step: VARIANT_STEPS.find((step) => step === variants[0]?.step),
  media: variants[0]?.media,
  verdict,
  press,
  variantsCount: variants.length,
  declineReason: declineReason ?? null,
  noteLength,
  pinsCount,
})
