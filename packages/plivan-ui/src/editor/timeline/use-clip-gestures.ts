import type { LibraryTextClip } from '@plivan/contract/records/library-text.ts'
import type { PointerEvent } from 'react'
import { finishedOf } from '../../kit/player/clips.ts'
import { usePointerDrag } from '../../kit/watch/pointer-drag.ts'
import { movedClip, trimmedClip } from '../document/clip-edits.ts'
import type { EditorDocument } from '../document/editor-document.ts'
import { leaveField } from '../edit-words.ts'
import { dropOf } from './drop-of.ts'
import { EDGE_INSET } from './use-bar-gestures.ts'

interface ClipGestures {
  doc: EditorDocument
  sourceDuration: number
  enabled: boolean
  pxPerSecond: number
  /** The length of the cut-off start that is drawn before the first part, in seconds. */
  lead: number
  onSelect: (id: string) => void
  onCommit: (doc: EditorDocument) => void
  onShow: (seconds: number) => void
}

interface Grip {
  id: string
  part: 'in' | 'out' | 'move'
  /** Where the drag began, in px from the lane's left edge. */
  x: number
}

/** A part that is being dragged to another place. */
export interface MovingPart {
  id: string
  /** How far the part has been dragged, in px. */
  dx: number
  to: number
  /** Where the part would land, in seconds of the film. */
  at: number
}

type ClipDraft =
  | { doc: EditorDocument; moving?: undefined }
  | { moving: MovingPart; doc?: undefined }

/** Trims the parts of the video at their ends, and changes their order. */
export function useClipGestures(options: ClipGestures) {
  const { doc, sourceDuration, enabled, pxPerSecond, lead, onSelect, onCommit, onShow } = options

  function trimmed(clip: LibraryTextClip, part: 'in' | 'out', seconds: number): ClipDraft {
    const { id } = clip
    const next = trimmedClip(doc, id, part, clip[part] + seconds, sourceDuration)
    const edge = next.clips.find((other) => other.id === id) ?? clip
    const source = part === 'in' ? edge.in + EDGE_INSET : Math.max(edge.in, edge.out - EDGE_INSET)
    // During the drag, the player still plays the unchanged film.
    onShow(finishedOf(doc.clips, source))
    return { doc: next }
  }

  const { draft, ...gestures } = usePointerDrag<Grip, ClipDraft>({
    grab(event) {
      const id = event.currentTarget.dataset.part
      if (!id || !doc.clips.some((clip) => clip.id === id)) return
      leaveField()
      onSelect(id)
      if (!enabled || pxPerSecond <= 0) return
      const part = partOf(event.target)
      return part === 'move' && doc.clips.length < 2 ? undefined : { id, part, x: laneX(event) }
    },
    drag({ id, part, x }, dx) {
      const clip = doc.clips.find((other) => other.id === id)
      if (!clip) return
      if (part !== 'move') return trimmed(clip, part, dx / pxPerSecond)
      const seconds = (x + dx) / pxPerSecond - lead
      return { moving: { id, dx, ...dropOf(doc.clips, id, seconds) } }
    },
    commit({ doc: next, moving }) {
      const result = moving ? movedClip(doc, moving.id, moving.to) : next
      if (result && result !== doc) onCommit(result)
    },
  })
  return { draft: draft?.doc ?? null, moving: draft?.moving ?? null, ...gestures }
}

function partOf(target: EventTarget) {
  const grip = target instanceof Element && target.closest<HTMLElement>('[data-grip]')?.dataset.grip
  return grip === 'in' || grip === 'out' ? grip : 'move'
}

function laneX({ currentTarget, clientX }: PointerEvent<HTMLElement>) {
  const lane = currentTarget.closest('[data-lane]') ?? currentTarget
  return clientX - lane.getBoundingClientRect().left
}
