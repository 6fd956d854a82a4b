import type { Ticket } from '@plivan/contract/records/ticket.ts'
import {
  type Variant,
  type VariantKeyframe,
  variantKeyframes,
} from '@plivan/contract/records/variant.ts'
import { APPROVED, OUT, VIDEO_LAST_GATE } from '../constants.ts'

/** A result as a small picture. */
export interface Frame {
  id: string
  name: string
  position: number
  picture: string | null
  /** The key frames of a video that was drawn as a storyboard, else none. */
  frames: VariantKeyframe[]
  /** The address of the video itself, if there is no picture of it. */
  clip: string | null
  line: string
  status: Variant['status']
  reviewed: boolean
  approved: boolean
}

export function frameOf(variant: Variant): Frame {
  const { id, name, position, status, url, script, concept } = variant
  const isClip = variant.media === 'video' && variant.step === VIDEO_LAST_GATE
  const frames = variantKeyframes(variant)
  const picture = variant.keyframeUrl || frames[0]?.url || (isClip ? null : url)
  return {
    id,
    name,
    position,
    picture,
    frames: frames.length > 1 ? frames : [],
    clip: isClip && !picture ? url : null,
    line: script?.trim() || concept?.trim() || '',
    status,
    reviewed: variant.reviewedAt !== null,
    approved: APPROVED.includes(status),
  }
}

export const ticketFrames = (ticket: Pick<Ticket, 'variants'> | null, media: Variant['media']) =>
  standingResults((ticket?.variants ?? []).filter((variant) => variant.media === media)).map(
    frameOf,
  )

/** The newest result of each name, in order, without skipped and failed ones. */
export function standingResults(variants: readonly Variant[]) {
  const newest = new Map<string, Variant>()
  for (const variant of variants) {
    const held = newest.get(variant.name)
    if (!held || Date.parse(variant.createdAt) > Date.parse(held.createdAt)) {
      newest.set(variant.name, variant)
    }
  }
  return [...newest.values()]
    .filter(({ status }) => !OUT.includes(status))
    .sort((a, b) => a.position - b.position)
}
