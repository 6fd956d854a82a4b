import { type Variant, variantKeyframes } from '@plivan/contract/records/variant.ts'
import type { LightboxMedia } from '../../../kit/media/lightbox.ts'
import { isFinalVideo, resultName } from './result-words.ts'

/** A finished video with its still, or a picture. */
export function mediaOf(variant: Variant): LightboxMedia {
  const poster = variantKeyframes(variant)[0]?.url ?? null
  const name = resultName(variant)
  return isFinalVideo(variant) && variant.url
    ? { kind: 'video', url: variant.url, name, poster: variant.keyframeUrl ?? poster }
    : { kind: 'image', url: variant.url ?? poster ?? '', name }
}
