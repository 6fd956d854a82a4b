import { clipStarts } from '../../kit/player/clips.ts'
import { clamp } from '../../lib/clamp.ts'
import type { EditorDocument } from '../document/editor-document.ts'

/** How far inside an edge to seek, in seconds. The edge itself may already show the next picture. */
const INSIDE = 0.05

/** Returns the film time that shows the new edge of a part while it is dragged. */
export function showAt(
  { clips }: EditorDocument,
  id: string,
  edge: 'in' | 'out',
  sourceSeconds: number,
) {
  const index = Math.max(
    clips.findIndex((clip) => clip.id === id),
    0,
  )
  const clip = clips[index]
  const [start = 0, end = 0] = clipStarts(clips).slice(index, index + 2)
  if (!clip) return start
  const finished = start + clamp(sourceSeconds, clip.in, clip.out) - clip.in
  return edge === 'in' ? Math.min(finished + INSIDE, end) : Math.max(finished - INSIDE, start)
}
