import type { Creative } from '../tickets/shop.ts'
import { type ResultOfRun, rowOfResult } from './row-of-result.ts'
import type { StoredItem } from './stored-item.ts'

interface Drawn extends ResultOfRun {
  /** The material of the video. The key frames have the same size as the video. */
  material: Pick<Creative, 'ratio' | 'width' | 'height' | 'seconds'>
}

/** Returns the row of a video's key frames, or undefined until they are drawn. */
export function keyFramesOf(drawn: Drawn, held: StoredItem | undefined): StoredItem | undefined {
  const { result, material } = drawn
  const { url, name, version, concept, status, keyframes } = result
  if (!url || status === 'rendering') return undefined
  const frames = keyframes?.map((frame) => ({ index: frame.index, url: frame.url }))
  return {
    ...rowOfResult(drawn, held),
    runName: name,
    type: 'image',
    media: 'image',
    assetKey: 'scene',
    version,
    versions: [],
    url,
    posterUrl: null,
    // The length of the video that is made from the key frames.
    durationMs: material.seconds && Math.round(1000 * material.seconds),
    concept,
    verdict: status,
    ...(frames && { aspect: material.ratio, width: material.width, height: material.height }),
    kind: 'key_frames',
    frames: frames ?? [{ index: 1, url }],
  }
}
