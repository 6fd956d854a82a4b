import { DEFAULT_TILE_RATIO } from '../../kit/tiles/tile-ratio.ts'
import { MAKING_STORYBOARD_FRAMES } from '../constants.ts'
import type { Frame } from './frames.ts'
import { KEYFRAME_COPY } from './keyframe-copy.ts'
import type { MakingSet } from './making-sets.ts'

/** The frames to draw for a set. A set of one video shows the key frames of that video. */
export function makingStoryboard(set: MakingSet) {
  const { stop, all, frames, total, approved } = set
  const [video] = all
  if (stop !== 'frames' || total !== 1 || !video || video.frames.length < 2) {
    return { frames, total, approved }
  }
  return {
    frames: keyframesOf(video).slice(0, MAKING_STORYBOARD_FRAMES),
    total: video.frames.length,
    approved: video.approved ? video.frames.length : 0,
  }
}

const keyframesOf = (video: Frame): Frame[] =>
  video.frames.map(({ index, role, url }) => ({
    ...video,
    id: `${video.id}:${index}`,
    name: KEYFRAME_COPY.name(video.name, index, role),
    picture: url,
    frames: [],
    clip: null,
  }))

/** The grid of a storyboard: four frames are shown two by two, fewer in one row. */
export function storyboardShape(count: number, frameRatio = DEFAULT_TILE_RATIO.video) {
  const frames = Math.min(Math.max(Math.trunc(count) || 1, 1), MAKING_STORYBOARD_FRAMES)
  const rows = frames === 4 ? 2 : 1
  const columns = frames / rows
  const ratio = (columns / rows) * frameRatio
  return { frames, columns, rows, wide: columns > rows, ratio }
}
