import { toast } from '../../kit/layers/toast.tsx'
import { clipsDuration } from '../../kit/player/clips.ts'
import type { LivePlayer } from '../../kit/player/live-player.ts'
import { clamp } from '../../lib/clamp.ts'
import { lineSplit } from '../../overlays/entry/caption-lines.ts'
import { movedClip, removedClip, splitAt } from '../document/clip-edits.ts'
import type { EditorDocument } from '../document/editor-document.ts'
import {
  type SplitRefusal,
  splitLayerAt,
  splitRefusal,
  type Target,
  trimmedAt,
} from '../document/split-trim.ts'
import { settled, sortedByTrack } from '../document/tracks.ts'
import { focusStage } from '../edit-words.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { duplicated, hasRoom } from '../layers/layer-list.ts'
import { newLayerId } from '../layers/new-layer.ts'
import type { EditorStore } from './editor-store.ts'
import { partUnder } from './part-under.ts'
import { canDelete, type Selection } from './selection.ts'

const COPY = TEXT_EDITOR_COPY.refused

/** How far an arrow key moves the playhead, in seconds: by a frame, or by a second with Shift. */
const FRAME_STEP = 1 / 30
const SECOND_STEP = 1

interface CommandOptions {
  editor: EditorStore
  player: LivePlayer | null
  /** In seconds; 0 until the file is loaded. */
  sourceDuration: number
  /** True for a still picture, false for a video. */
  isPicture: boolean
  /** Whether an overlay on the picture is animated, which turns the picture into a film. */
  animates: boolean
}

export type EditCommands = ReturnType<typeof editCommands>

/** The commands behind the editor's buttons, menu items and keys. */
export function editCommands({
  editor,
  player,
  sourceDuration,
  isPicture,
  animates,
}: CommandOptions) {
  const { change, now } = editor
  const length = () => clipsDuration(now().doc.clips)

  /**
   * Whether the target can be split or trimmed. On a picture, only overlays can, and only if one of
   * them is animated.
   */
  const hasTime = (target: Selection | null) =>
    player !== null && length() > 0 && (!isPicture || (target?.kind === 'layer' && animates))

  function remove(named?: Selection) {
    const target = named ?? now().selected
    const isMeant = named?.kind === 'caps' || canDelete(target, now().doc.clips.length)
    if (!target || !isMeant) return
    const { kind } = target
    const select = kind === 'line' ? ({ kind: 'caps' } as const) : null
    change({ change: (doc) => removed(doc, target), select, counts: 'delete' })
    if (kind === 'layer') focusStage()
  }

  /**
   * Splits the selected overlay or caption line. If there is none, splits the part of the video
   * that plays at the given time.
   */
  function split(chosen = now().selected, seconds = player?.time ?? 0) {
    if (!hasTime(chosen)) return
    const { doc } = now()
    const isBar = chosen?.kind === 'layer' || chosen?.kind === 'line'
    const target = isBar ? chosen : partUnder(doc, seconds)
    if (!target) return
    const refusal = splitRefusal(doc, target, seconds)
    if (refusal) return refuseSplit(target.kind, refusal)
    const next = splitTarget(doc, target, seconds)
    change({ change: () => next, select: laterHalf(next, target) ?? chosen, counts: 'split' })
  }

  /**
   * Makes the target start or end at the playhead. Without a target, trims the selection or the
   * part of the video that plays there.
   */
  function trimHere(
    edge: 'start' | 'end',
    target: Target | null = barOf(now().selected) ?? partUnder(now().doc, player?.time ?? 0),
    seconds = player?.time ?? 0,
  ) {
    if (!target || !hasTime(target)) return
    const isDone = change({
      change: (doc) => trimmedAt(doc, target, edge, seconds, sourceDuration || undefined),
      select: target,
      counts: 'trim',
    })
    if (!isDone) toast(COPY.trim[edge], { id: 'text-editor-trim' })
  }

  /** Returns whether there was room for the copy. */
  function duplicate() {
    const { doc, selected } = now()
    if (selected?.kind !== 'layer') return true
    if (!hasRoom(doc.layers)) return false
    const id = newLayerId()
    change({
      change: (before) => {
        const layers = duplicated(before.layers, selected.id, id)
        const placed = layers.map((layer) => (layer.id === id ? settled(layers, layer) : layer))
        return layers === before.layers ? before : { ...before, layers: sortedByTrack(placed) }
      },
      select: { kind: 'layer', id },
      counts: 'duplicate',
    })
    return true
  }

  /** Moves the playhead with the arrow keys. Returns whether the key was handled. */
  function walk(key: string, shift: boolean) {
    const isStep = key === 'ArrowLeft' || key === 'ArrowRight'
    if (!isStep || isPicture || !player || length() === 0) return false
    const step = (key === 'ArrowLeft' ? -1 : 1) * (shift ? SECOND_STEP : FRAME_STEP)
    player.seek(clamp(player.time + step, 0, length()))
    return true
  }

  /**
   * Moves the selected part of the video one place earlier or later. Returns whether the key was
   * handled.
   */
  function movePart(key: string) {
    const { doc, selected } = now()
    const way = { ArrowLeft: -1, ArrowRight: 1 }[key]
    if (!way || selected?.kind !== 'clip') return false
    const place = doc.clips.findIndex(({ id }) => id === selected.id)
    change({ change: (before) => movedClip(before, selected.id, place + way), counts: 'parts' })
    return true
  }

  return { remove, split, trimHere, duplicate, walk, movePart }
}

function removed(doc: EditorDocument, target: Selection): EditorDocument {
  switch (target.kind) {
    case 'clip':
      return removedClip(doc, target.id)
    case 'layer':
      return { ...doc, layers: doc.layers.filter(({ id }) => id !== target.id) }
    case 'caps':
      return { ...doc, caps: null }
    case 'line': {
      const lines = doc.caps?.lines.filter(({ id }) => id !== target.id)
      return { ...doc, caps: doc.caps && lines ? { ...doc.caps, lines } : null }
    }
  }
}

/** The fixed id makes a repeated refusal replace the earlier toast. */
const refuseSplit = (kind: Target['kind'], refusal: SplitRefusal) =>
  toast(splitRefused(kind, refusal), { id: 'text-editor-split' })

export const splitRefused = (kind: Target['kind'], refusal: SplitRefusal) =>
  refusal === 'full' ? COPY.full[kind] : COPY.split[kind]

const barOf = (selection: Selection | null): Target | null =>
  selection && selection.kind !== 'caps' ? selection : null

function splitTarget(doc: EditorDocument, { kind, id }: Target, seconds: number): EditorDocument {
  if (kind === 'layer') return splitLayerAt(doc, id, seconds, newLayerId())
  if (kind === 'clip') return splitAt(doc, seconds)
  return doc.caps ? { ...doc, caps: lineSplit(doc.caps, id, seconds) } : doc
}

/** The second half of a split overlay or caption line, which becomes the selection. */
function laterHalf({ layers, caps }: EditorDocument, { kind, id }: Target): Selection | null {
  if (kind === 'clip') return null
  const list = kind === 'layer' ? layers : (caps?.lines ?? [])
  const half = list[list.findIndex((bar) => bar.id === id) + 1]
  return half ? { kind, id: half.id } : null
}
