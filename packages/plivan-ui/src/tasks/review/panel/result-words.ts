import { EXECUTION_IN_FLIGHT } from '@plivan/contract/records/execution.ts'
import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { earlierVersion, type Variant } from '@plivan/contract/records/variant.ts'
import { APPROVED, KEYFRAME_STEP, VIDEO_LAST_GATE } from '../../../work/constants.ts'
import { videoSeconds } from '../../../work/results/ticket-media.ts'
import { isProductSample } from '../../../work/runs/steps.ts'
import { REVIEW_COPY as COPY } from '../review-copy.ts'
import { isAtGate } from '../verdicts/verdict-rights.ts'
import { framesCardOf } from './row-shape.ts'

/** The name of the result in the Library, or else the name that the run gave it. */
export const resultName = ({ saved, name }: Pick<Variant, 'saved' | 'name'>) => saved?.name ?? name

function kindOf(variant: Variant) {
  if (isProductSample(variant)) return COPY.kinds.product_samples
  if (variant.media === 'image') return COPY.kinds.image
  return variant.step === KEYFRAME_STEP ? COPY.kinds.keyframes : COPY.kinds.video
}

/** The kind of result that a step of a run makes. */
export function stepKind(step: string) {
  if (isProductSample({ step })) return COPY.kinds.product_samples
  if (step === KEYFRAME_STEP) return COPY.kinds.keyframes
  return step === VIDEO_LAST_GATE ? COPY.kinds.video : COPY.kinds.image
}

type RunOf = Pick<Ticket, 'execution' | 'variants'>

/** "Video · v2 · approved" */
export const kindLine = (variant: Variant, run: RunOf, version = variant.version) =>
  [kindOf(variant), `v${version}`, stateOf(variant, run)].filter(Boolean).join(' · ')

function stateOf(variant: Variant, run: RunOf) {
  const { status } = variant
  const { execution } = run
  if (status === 'pending') return null
  if (earlierInUse(run, variant)) return COPY.status.earlier
  if (waitsForOthers(variant, run)) return COPY.status.framesApproved
  // Once the run has ended, its unfinished results are no longer being made.
  const isOver = !EXECUTION_IN_FLIGHT.includes(execution.status)
  const isLeft = status === 'rendering' || status === 'declined'
  return isOver && isLeft ? COPY.leftAt[status] : COPY.status[status]
}

/**
 * Whether these are approved key frames whose video is only made once the run's other key frames
 * are decided on.
 */
const waitsForOthers = (variant: Variant, run: RunOf) =>
  variant.status === 'approved' &&
  variant.step === KEYFRAME_STEP &&
  isAtGate(run, variant) &&
  !run.variants.some(({ name, step }) => name === variant.name && step === VIDEO_LAST_GATE)

/**
 * The earlier version that the Library uses instead of the newest one, if any. Until a result is
 * approved, this is the `chosen` version.
 */
export function earlierInUse(
  { variants }: Pick<Ticket, 'variants'>,
  { id }: Pick<Variant, 'id'>,
  chosen?: number,
) {
  const held = variants.find((variant) => variant.id === id)
  if (!held) return null
  const used = APPROVED.includes(held.status) ? held.saved?.version : chosen
  return earlierVersion(held, used) ?? null
}

/** The planned length of the video that these key frames are for. */
export function videoFactsOf(variant: Variant, { params }: Pick<Ticket, 'params'>) {
  const seconds = framesCardOf(variant) && videoSeconds(params)
  return seconds ? COPY.seconds(seconds) : null
}

export const isFinalVideo = ({ media, step }: Pick<Variant, 'media' | 'step'>) =>
  media === 'video' && step === VIDEO_LAST_GATE
