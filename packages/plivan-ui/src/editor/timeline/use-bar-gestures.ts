import type { LibraryTextCaptions } from '@plivan/contract/records/library-text.ts'
import type { PointerEvent } from 'react'
import { usePointerDrag } from '../../kit/watch/pointer-drag.ts'
import { clamp } from '../../lib/clamp.ts'
import { lineDragged } from '../../overlays/entry/caption-lines.ts'
import { DESIGN_TRACK_MAX } from '../../overlays/entry/design-limits.ts'
import type { OverlayLayer } from '../../overlays/entry/layer.ts'
import { type Bar, barDragged, type BarPart } from '../document/bars.ts'
import { onTrack, settled, trackOf } from '../document/tracks.ts'
import { leaveField } from '../edit-words.ts'

/** While an edge is dragged, the video shows the frame this many seconds inside it. */
export const EDGE_INSET = 0.05

interface BarGestures {
  /** The length of the film in seconds. */
  duration: number
  enabled: boolean
  pxPerSecond: number
  onSelect: (id: string) => void
  /** Called to show the frame at a second of the film. */
  onShow: (seconds: number) => void
}

interface Grip {
  id: string
  part: BarPart
}

/** Starts the drag of a bar and selects it. */
function grabBar(
  { currentTarget, target }: PointerEvent<HTMLElement>,
  { duration, enabled, pxPerSecond, onSelect }: BarGestures,
): Grip | undefined {
  const id = currentTarget.dataset.bar
  if (!id) return
  leaveField()
  onSelect(id)
  if (!enabled || duration <= 0 || pxPerSecond <= 0) return
  const grip = target instanceof Element && target.closest<HTMLElement>('[data-grip]')?.dataset.grip
  return { id, part: grip === 'start' || grip === 'end' ? grip : 'move' }
}

const timeToShow = ({ start, end }: Bar, part: BarPart) =>
  part === 'end' ? Math.max(start, end - EDGE_INSET) : Math.min(end, start + EDGE_INSET)

interface LayerGestures extends BarGestures {
  layers: readonly OverlayLayer[]
  /** The distance from one track to the next, in px. */
  rowHeight: number
  onCommit: (layer: OverlayLayer) => void
}

/** Drags overlays in time and between tracks, and trims their ends. */
export function useBarGestures(options: LayerGestures) {
  const { layers, duration, pxPerSecond, rowHeight, onShow, onCommit } = options
  return usePointerDrag<Grip, OverlayLayer>({
    grab: (event) => grabBar(event, options),
    drag({ id, part }, dx, dy) {
      const layer = layers.find((other) => other.id === id)
      if (!layer) return
      const moved = barDragged(layer, part, dx / pxPerSecond, duration)
      const rows = part === 'move' ? Math.round(-dy / rowHeight) : 0
      const track = clamp(trackOf(layer) + rows, 0, DESIGN_TRACK_MAX)
      const next = (rows !== 0 && onTrack(layers, moved, track)) || settled(layers, moved)
      onShow(timeToShow(next, part))
      return next
    },
    commit: onCommit,
  })
}

interface LineGestures extends BarGestures {
  caps: LibraryTextCaptions | null
  onCommit: (caps: LibraryTextCaptions) => void
}

/** Moves and trims caption lines within the room between their neighbours. */
export function useLineGestures(options: LineGestures) {
  const { caps, duration, pxPerSecond, onShow, onCommit } = options
  return usePointerDrag<Grip, LibraryTextCaptions>({
    grab: (event) => grabBar(event, options),
    drag({ id, part }, dx) {
      const next = caps && lineDragged(caps, id, part, dx / pxPerSecond, duration)
      const line = next?.lines.find((other) => other.id === id)
      if (!line) return
      onShow(timeToShow(line, part))
      return next ?? undefined
    },
    commit(next) {
      if (next !== caps) onCommit(next)
    },
  })
}
