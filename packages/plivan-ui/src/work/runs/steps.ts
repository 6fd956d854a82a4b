import { type Variant, VARIANT_STEPS } from '@plivan/contract/records/variant.ts'
import { FRAME_KEYS, SAMPLE_STEP, VIDEO_KEYS } from '../constants.ts'

/** A step that a run takes several times is numbered: "images-2". */
export const stepBase = (key: string) => key.replace(/-\d+$/, '')

/** The place of a step in a run. Unknown steps come first, so that they hide no known results. */
export const stepIndex = (step: string) => VARIANT_STEPS.findIndex((known) => known === step)

interface Stepped {
  step: string
  version: number
}

export const byStepThenVersion = (a: Stepped, b: Stepped) =>
  stepIndex(a.step) - stepIndex(b.step) || a.version - b.version

/** A sample of a new product, which asks the operator what the product is. It is not a result. */
export const isProductSample = ({ step }: { step: string }) => step === SAMPLE_STEP

export const isRenderStep = (key: string) =>
  FRAME_KEYS.has(stepBase(key)) || VIDEO_KEYS.has(stepBase(key))

/** Whether the operator has reviewed the first results. The run then makes the final ones. */
export const isReviewed = (variants: readonly Variant[]) =>
  variants.some((variant) => variant.reviewedAt !== null && !isProductSample(variant))
