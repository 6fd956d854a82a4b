import type { LibraryTextCrop } from '@plivan/contract/records/library-text.ts'
import { type MouseEvent, type ReactNode, useEffect, useEffectEvent } from 'react'
import { flushSync } from 'react-dom'
import { type LivePlayback, usePlayerTime } from '../../kit/player/live-playback.ts'
import { cn } from '../../lib/cn.ts'
import { withoutTiming } from '../../overlays/entry/painting.ts'
import type { EditorDocument } from '../document/editor-document.ts'
import type { Target } from '../document/split-trim.ts'
import { focusWordsField, lineAt, STAGE_ID } from '../edit-words.ts'
import { layerAt } from '../layers/layer-at.ts'
import { layerBox, previewTransform } from '../layers/layer-box.ts'
import { partUnder } from '../state/part-under.ts'
import { cropInsets } from './crop-insets.ts'
import { SelectionFrame } from './selection-frame.tsx'
import { useFontsReady } from './use-fonts-ready.ts'
import { useLiveCanvas } from './use-live-canvas.ts'
import { canvasPoint, type LayerDraft, type useStageGestures } from './use-stage-gestures.ts'

interface LivePreviewProps {
  doc: EditorDocument
  selectedId: string | null
  /** The layer as the current gesture or slider would change it. */
  draft: LayerDraft | null
  live: LivePlayback
  /** True for a picture on which nothing moves. */
  still: boolean
  gestures: ReturnType<typeof useStageGestures>
  /** Null while the operator sets the crop, because the whole video is visible then. */
  crop: LibraryTextCrop | null
  onMenu: (event: MouseEvent, target: Target) => void
  /** Called when a caption line is double-clicked. */
  onLine: (id: string) => void
  /** The video or the picture. */
  children: ReactNode
  /** Content drawn over the overlays, such as the crop frame. */
  above?: ReactNode
  className?: string
}

/** The video with its overlays and captions, which can be edited directly on it. */
export function LivePreview({
  doc,
  selectedId,
  draft,
  live,
  still,
  gestures,
  crop,
  onMenu,
  onLine,
  children,
  above,
  className,
}: LivePreviewProps) {
  const { player } = live
  const selected = doc.layers.find(({ id }) => id === selectedId)
  const framed = draft?.layer ?? selected

  function openMenu(event: MouseEvent<HTMLElement>) {
    event.preventDefault()
    const point = canvasPoint(event)
    if (!player) return
    const layer = point && layerAt(doc.layers, point, player.time, selectedId)
    const target: Target | null = layer
      ? { kind: 'layer', id: layer.id }
      : partUnder(doc, player.time)
    if (target) onMenu(event, target)
  }

  function openWords(event: MouseEvent<HTMLElement>) {
    const point = canvasPoint(event)
    const line = !selected && point && player && lineAt(doc, point.y, player.time)
    // The line's text field exists only once the line is selected.
    if (line) flushSync(() => onLine(line.id))
    focusWordsField()
  }

  return (
    <div
      id={STAGE_ID}
      tabIndex={-1}
      className={cn(
        'relative aspect-9/16 touch-none rounded-md outline-none select-none data-over:cursor-move',
        gestures.draft && 'cursor-grabbing',
        className,
      )}
      onContextMenu={openMenu}
      onDoubleClick={openWords}
      {...gestures.handlers}
    >
      <div className="absolute inset-0 overflow-hidden rounded-md bg-black">
        {children}
        <Drawing doc={doc} draft={draft} live={live} still={still} />
      </div>
      <CropMask crop={crop} />
      {draft?.guides.x && <span className="absolute inset-y-0 left-1/2 w-px bg-[#5b97ff]" />}
      {draft?.guides.y && <span className="absolute inset-x-0 top-1/2 h-px bg-[#5b97ff]" />}
      {framed && <SelectionFrame layer={framed} player={player} />}
      {above}
    </div>
  )
}

/**
 * Covers the area outside the crop. If that area were clipped instead, frosted glass would have
 * other colours along the edges than in the film.
 */
function CropMask({ crop }: Pick<LivePreviewProps, 'crop'>) {
  const opening = cropInsets(crop)
  return (
    <div aria-hidden className="pointer-events-none absolute inset-0">
      {crop && (
        <div className="absolute -inset-px overflow-hidden">
          <div className="absolute inset-px">
            <div
              className="absolute rounded-md shadow-[0_0_0_2000px_var(--color-bg-2)]"
              style={opening}
            />
          </div>
        </div>
      )}
      <div
        className="absolute rounded-md shadow-[0_12px_40px_rgb(0_0_0/36%)] light:shadow-[0_12px_40px_rgb(17_19_32/15%)]"
        style={opening}
      />
    </div>
  )
}

/** Repaints only when the document changes. A draft only moves the painted layer. */
function Drawing({
  doc,
  draft,
  live,
  still,
}: Pick<LivePreviewProps, 'doc' | 'draft' | 'live' | 'still'>) {
  const { canvas, host } = useLiveCanvas()
  const { layers, caps, crop } = doc
  const { duration, player } = live
  const fontsReady = useFontsReady()

  // A still picture is saved as it looks in the middle of its time, wherever the playhead is.
  const shownAt = (seconds: number) => (still ? duration / 2 : seconds)
  const paint = useEffectEvent(() => {
    const content = still ? withoutTiming(doc, duration) : doc
    canvas?.paintDocument(content, duration, shownAt(player?.time ?? 0))
  })
  useEffect(() => paint(), [canvas, layers, caps, crop, duration, fontsReady])
  usePlayerTime(live, (seconds) => canvas?.drawAt(shownAt(seconds)))

  useEffect(() => {
    const painted = draft && layers.find(({ id }) => id === draft.layer.id)
    if (!painted) {
      canvas?.preview(null, null)
      canvas?.previewTime(null)
      return
    }
    const { id, start, end } = draft.layer
    canvas?.preview(id, previewTransform(layerBox(painted), layerBox(draft.layer)))
    if (!still) canvas?.previewTime(id, start, end)
  }, [canvas, draft, layers, still])

  return <div ref={host} aria-hidden className="absolute inset-0" />
}
