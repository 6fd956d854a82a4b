import { type MouseEvent, useEffect, useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import type { FilmstripSprite } from '../../kit/media/filmstrip.ts'
import type { LivePlayback } from '../../kit/player/live-playback.ts'
import { useBoxSize } from '../../kit/watch/box-size.ts'
import type { OverlayLayer } from '../../overlays/entry/layer.ts'
import { cutEnds } from '../document/cut-ends.ts'
import type { EditorDocument } from '../document/editor-document.ts'
import type { Target } from '../document/split-trim.ts'
import { withLayer } from '../document/tracks.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import type { EditCommands } from '../state/edit-commands.ts'
import type { EditorStore } from '../state/editor-store.ts'
import { partUnder } from '../state/part-under.ts'
import type { Selection } from '../state/selection.ts'
import { CaptionLane } from './caption-lane.tsx'
import { LABELS_WIDTH, Lane, ROW_HEIGHT } from './lane.tsx'
import { OverlayLane } from './overlay-lane.tsx'
import { PART_LANE_HEIGHT, PartLane } from './part-lane.tsx'
import { Playhead, PlayheadKnob } from './playhead.tsx'
import { Ruler } from './ruler.tsx'
import { ToolRow } from './tool-row.tsx'
import { useBarGestures, useLineGestures } from './use-bar-gestures.ts'
import { useClipGestures } from './use-clip-gestures.ts'
import { useTrimMode } from './use-trim-mode.ts'

const COPY = TEXT_EDITOR_COPY.timeline

/** The space to the right of the film, in px. */
const RIGHT_ROOM = 28

interface TimelineProps {
  doc: EditorDocument
  selected: Selection | null
  canUndo: boolean
  canRedo: boolean
  live: LivePlayback
  editor: EditorStore
  commands: EditCommands
  /** False before the file is loaded. */
  enabled: boolean
  /** True for a still picture, false for a video. */
  picture: boolean
  /** True for a picture on which nothing moves. Its overlays have no times of their own. */
  still: boolean
  name: string
  strip: FilmstripSprite | null
  onMenu: (event: MouseEvent, target: Target) => void
  /** Called while an overlay is being dragged, and with null at the end. */
  onDraft: (layer: OverlayLayer | null) => void
}

/** The overlays, captions and parts of the video over time. */
export function Timeline({
  doc,
  selected,
  canUndo,
  canRedo,
  live,
  editor,
  commands,
  enabled,
  picture,
  still,
  name,
  strip,
  onMenu,
  onDraft,
}: TimelineProps) {
  const { player, duration, sourceDuration } = live
  const scroller = useRef<HTMLDivElement>(null)
  const { width } = useBoxSize(scroller)
  const [zoom, setZoom] = useState(1)
  const { trimming, toggleTrimming } = useTrimMode({ doc, selected, editor, player })
  const room = Math.max(width - LABELS_WIDTH - RIGHT_ROOM, 0)
  const pxPerSecond = sourceDuration > 0 ? (zoom * room) / sourceDuration : 0
  const { lead, tail } = cutEnds(doc.clips, sourceDuration)
  // Once reordered, the parts and the cut-off ends next to them can be longer than the source.
  const length = Math.max(sourceDuration, lead + duration + tail)

  const gestures = {
    duration,
    enabled,
    pxPerSecond,
    onShow: (seconds: number) => player?.seek(seconds),
  }
  const select = (kind: Target['kind']) => (id: string) => editor.select({ kind, id })
  const layers = useBarGestures({
    ...gestures,
    // On a still picture, bars move only between tracks.
    pxPerSecond: still ? Infinity : pxPerSecond,
    layers: doc.layers,
    rowHeight: ROW_HEIGHT,
    onSelect: select('layer'),
    onCommit: (layer) => editor.change({ change: (now) => withLayer(now, layer), counts: 'time' }),
  })
  const lines = useLineGestures({
    ...gestures,
    caps: doc.caps,
    onSelect: select('line'),
    onCommit: (caps) => editor.change({ change: (now) => ({ ...now, caps }), counts: 'time' }),
  })
  const parts = useClipGestures({
    ...gestures,
    doc,
    sourceDuration,
    enabled: enabled && !picture,
    lead,
    onSelect: select('clip'),
    onCommit: (next) => editor.change({ change: () => next, counts: 'parts' }),
  })
  const pulled = layers.draft
  useEffect(() => onDraft(pulled ?? null), [pulled, onDraft])

  // While the start of the film is dragged, the ruler moves along, but overlays and captions stay
  // where they are.
  const offset = lead * pxPerSecond
  const start = cutEnds((parts.draft ?? doc).clips, sourceDuration).lead * pxPerSecond
  const shownLayers = doc.layers.map((layer) => (layer.id === pulled?.id ? pulled : layer))
  const caps = lines.draft ?? doc.caps
  const lane = { selected, length, pxPerSecond, offset }

  const playhead = { live, pxPerSecond, offset: LABELS_WIDTH + offset, scroller }

  /** Zooms around the playhead, or around the middle of the view when the playhead is out of sight. */
  function changeZoom(next: number) {
    const lanes = scroller.current
    if (!lanes) return
    const { scrollLeft, clientWidth } = lanes
    const shown = clientWidth - LABELS_WIDTH
    const at = offset + (player?.time ?? 0) * pxPerSecond
    const isShown = at >= scrollLeft && at <= scrollLeft + shown
    const steady = isShown ? at : scrollLeft + shown / 2
    flushSync(() => setZoom(next))
    lanes.scrollLeft = scrollLeft + steady * (next / zoom - 1)
  }

  function openMenu(event: MouseEvent) {
    event.preventDefault()
    if (!player || !enabled) return
    const target = barAt(event.target) ?? partUnder(doc, player.time)
    if (target) onMenu(event, target)
  }

  return (
    <section
      aria-label={COPY.label}
      className="mx-2 mb-2 flex min-w-0 flex-col rounded-14 bg-bg-2 shadow-edge"
    >
      <ToolRow
        live={live}
        selected={selected}
        parts={doc.clips.length}
        canUndo={canUndo}
        canRedo={canRedo}
        trimming={trimming !== null}
        zoom={zoom}
        pxPerSecond={pxPerSecond}
        onZoom={changeZoom}
        onSplit={() => commands.split()}
        onTrim={toggleTrimming}
        onDelete={() => commands.remove()}
        onUndo={editor.undo}
        onRedo={editor.redo}
        picture={picture}
      />
      <div
        ref={scroller}
        onContextMenu={openMenu}
        className="max-h-(--rows) min-w-0 overflow-auto overscroll-contain"
      >
        <div
          className="relative"
          style={{ width: LABELS_WIDTH + length * pxPerSecond + RIGHT_ROOM }}
        >
          <Lane className="sticky top-0 z-3 bg-bg-2 pt-1">
            <Ruler live={live} pxPerSecond={pxPerSecond} enabled={enabled} offset={start} />
          </Lane>
          <OverlayLane
            {...lane}
            layers={shownLayers}
            pulled={pulled?.id ?? null}
            onPointerDown={layers.onPointerDown}
            onSelect={select('layer')}
          />
          {caps && caps.lines.length > 0 && (
            <CaptionLane
              {...lane}
              lines={caps.lines}
              isPulling={lines.draft !== undefined}
              onPointerDown={lines.onPointerDown}
              onSelect={select('line')}
            />
          )}
          <Lane
            label={picture ? COPY.picture : COPY.video}
            labelHeight={PART_LANE_HEIGHT}
            // Stays at the bottom while the overlays scroll behind it.
            className="sticky bottom-0 z-4 bg-bg-2 pb-1.5"
          >
            <PartLane
              doc={doc}
              draft={parts.draft}
              moving={parts.moving}
              sourceDuration={sourceDuration}
              strip={strip}
              pxPerSecond={pxPerSecond}
              name={name}
              selected={selected}
              trimming={trimming}
              picture={picture}
              onPointerDown={parts.onPointerDown}
              onSelect={select('clip')}
            />
            <Playhead {...playhead} />
          </Lane>
          <Playhead {...playhead}>
            <PlayheadKnob />
          </Playhead>
        </div>
      </div>
    </section>
  )
}

/** The overlay, caption line or part of the video that an element of the timeline belongs to. */
function barAt(element: EventTarget): Target | null {
  const bar = element instanceof Element && element.closest<HTMLElement>('[data-bar], [data-part]')
  if (!bar) return null
  const { bar: id, kind, part } = bar.dataset
  if (part) return { kind: 'clip', id: part }
  return id ? { kind: kind === 'captions' ? 'line' : 'layer', id } : null
}
