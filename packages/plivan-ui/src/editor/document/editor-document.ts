import type {
  LibraryTextCaptions,
  LibraryTextClip,
  LibraryTextCrop,
  LibraryTextEdits,
} from '@plivan/contract/records/library-text.ts'
import type { OverlayLayer } from '../../overlays/entry/layer.ts'
import { sortedByTrack, trackedByOrder } from './tracks.ts'

/** The edits to a video or a picture. Every change creates a new document. */
export interface EditorDocument {
  /** The kept parts of the source in playing order; never empty. */
  clips: readonly LibraryTextClip[]
  /** From the bottom layer to the top one. */
  layers: readonly OverlayLayer[]
  caps: LibraryTextCaptions | null
  crop: LibraryTextCrop | null
}

export function readDocument(
  layers: readonly OverlayLayer[],
  edits: LibraryTextEdits | null,
  sourceDuration: number,
): EditorDocument {
  // In older designs, only the order of the layers determines which one is on top.
  const tracked = layers.some(({ tr }) => tr !== undefined) ? layers : trackedByOrder(layers)
  return {
    clips: edits?.clips.length
      ? edits.clips.map((clip) => ({ ...clip }))
      : wholeClip(sourceDuration),
    layers: sortedByTrack(tracked),
    caps: edits?.caps ?? null,
    crop: edits?.crop ?? null,
  }
}

const wholeClip = (sourceDuration: number) => [{ id: 'c0', in: 0, out: sourceDuration }]
