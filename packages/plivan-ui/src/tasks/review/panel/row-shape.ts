import { type Variant, variantKeyframes } from '@plivan/contract/records/variant.ts'
import { KEYFRAME_STEP, VIDEO_LAST_GATE } from '../../../work/constants.ts'

type Shaped = Pick<Variant, 'media' | 'step' | 'url' | 'keyframes' | 'keyframeUrl'>

export type RowShape = 'card' | 'portrait' | 'square'

/** Whether only the key frames of a video exist so far. */
export const framesCardOf = ({ media, step, url }: Shaped) =>
  media === 'video' && step === KEYFRAME_STEP && Boolean(url)

/**
 * What approving all waiting results makes: "video" for key frames, or null if nothing new is made.
 */
export const gateMakes = (pending: readonly Shaped[]) =>
  pending.length > 0 && pending.every(framesCardOf) ? 'video' : null

export function portraitTile(item: Shaped) {
  if (item.media === 'image') return false
  // Two key frames are shown side by side in a square tile.
  return !item.url || item.step === VIDEO_LAST_GATE || variantKeyframes(item).length !== 2
}

export function rowShape(items: readonly Shaped[]): RowShape {
  if (items.some(framesCardOf)) return 'card'
  return items.some(portraitTile) ? 'portrait' : 'square'
}
