import type { LibraryTextCrop } from '@plivan/contract/records/library-text.ts'
import { type KeyboardEvent, type PointerEvent, useId, useRef } from 'react'
import { takeEscape } from '../../kit/layers/take-escape.ts'
import { GlassLabel } from '../../kit/player/glass-label.tsx'
import { cn } from '../../lib/cn.ts'
import type { Box } from '../../overlays/entry/canvas.ts'
import { CW } from '../../overlays/entry/canvas.ts'
import { cropAspect } from '../../overlays/entry/crop-shape.ts'
import { cropWindow } from '../../overlays/entry/crop-window.ts'
import { cropDragged, type CropHandle } from '../../overlays/entry/crop.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { placeOf } from './place-of.ts'

const COPY = TEXT_EDITOR_COPY.crop

/** In canvas px. */
const STEP = 2
const STEP_SHIFT = 20

const WAYS: Partial<Record<string, [x: number, y: number]>> = {
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
}

const HANDLES: [handle: Exclude<CropHandle, 'move'>, place: string][] = [
  ['nw', 'top-0 left-0 cursor-nwse-resize'],
  ['n', 'top-0 left-1/2 cursor-ns-resize'],
  ['ne', 'top-0 left-full cursor-nesw-resize'],
  ['e', 'top-1/2 left-full cursor-ew-resize'],
  ['se', 'top-full left-full cursor-nwse-resize'],
  ['s', 'top-full left-1/2 cursor-ns-resize'],
  ['sw', 'top-full left-0 cursor-nesw-resize'],
  ['w', 'top-1/2 left-0 cursor-ew-resize'],
]

interface CropFrameProps {
  crop: LibraryTextCrop
  /** Called on every movement. */
  onChange: (crop: LibraryTextCrop) => void
  /** Called when a drag or a key press ends. */
  onDone: () => void
  /** The part of the canvas that the crop must stay within. */
  frame: Box
}

/** The frame around the part of the video that the crop keeps. It can be moved and resized. */
export function CropFrame({ crop, onChange, onDone, frame }: CropFrameProps) {
  const labelId = useId()
  const size = cropWindow(crop)
  const drag = useCropDrag({ crop, onChange, onDone, frame })

  function onKeyDown(event: KeyboardEvent) {
    const way = WAYS[event.key]
    if (!way || event.altKey || event.ctrlKey || event.metaKey) return
    event.preventDefault()
    // The editor uses the same keys to step through the video.
    event.stopPropagation()
    const step = event.shiftKey ? STEP_SHIFT : STEP
    onChange(cropDragged(crop, 'move', way[0] * step, way[1] * step, frame))
  }

  return (
    <div className="group/crop absolute inset-0 z-1" {...drag}>
      <div aria-hidden className="absolute inset-0 overflow-hidden rounded-md">
        <div className={cn('shadow-[0_0_0_2000px_rgb(0_0_0/60%)]', WINDOW)} style={placeOf(crop)} />
      </div>
      <button
        type="button"
        data-crop-window
        data-handle="move"
        aria-label={COPY.frame}
        aria-describedby={labelId}
        onKeyDown={onKeyDown}
        onKeyUp={onDone}
        className={cn('cursor-move border-[1.5px] border-white', WINDOW)}
        style={placeOf(crop)}
      >
        <Thirds />
        <GlassLabel
          id={labelId}
          size="md"
          className="absolute bottom-2 left-1/2 -translate-x-1/2 tabular-nums"
        >
          {COPY.label(cropAspect(crop), size.w, size.h)}
        </GlassLabel>
        {HANDLES.map(([handle, place]) => (
          <span
            key={handle}
            data-handle={handle}
            title={COPY.handles[handle]}
            className={cn(
              'absolute size-3.5 -translate-1/2 rounded-pill bg-white shadow-[0_1px_4px_rgb(0_0_0/45%)] after:absolute after:-inset-2',
              place,
            )}
          />
        ))}
      </button>
    </div>
  )
}

/** A change of shape is animated, a drag is not. */
const WINDOW =
  'absolute block transition-[left,top,width,height] duration-panel ease-fast group-data-dragging/crop:transition-none motion-reduce:transition-none'

const Thirds = () => (
  <span aria-hidden className="absolute inset-0 grid grid-cols-3 grid-rows-3">
    <span className="col-start-2 row-span-3 row-start-1 border-x border-white/40" />
    <span className="col-span-3 col-start-1 row-start-2 border-y border-white/40" />
  </span>
)

interface Hold {
  pointerId: number
  x: number
  y: number
  scale: number
  crop: LibraryTextCrop
  handle: CropHandle
  /** Gives the Escape key back to the editor. */
  freeEscape: () => void
}

/** Moves and resizes the crop with the pointer. Even the smallest movement counts as a drag. */
function useCropDrag({ crop, onChange, onDone, frame }: CropFrameProps) {
  const hold = useRef<Hold | null>(null)

  function end({ currentTarget, pointerId }: PointerEvent<HTMLElement>) {
    if (hold.current?.pointerId !== pointerId) return
    hold.current.freeEscape()
    hold.current = null
    currentTarget.removeAttribute('data-dragging')
    onDone()
  }

  return {
    onPointerDown(event: PointerEvent<HTMLElement>) {
      const { target, currentTarget, pointerId, clientX: x, clientY: y } = event
      const handle = handleOf(target)
      const scale = currentTarget.clientWidth / CW
      if (hold.current || !event.isPrimary || event.button !== 0 || !handle || scale <= 0) return
      event.stopPropagation()
      currentTarget.setPointerCapture(pointerId)
      currentTarget.setAttribute('data-dragging', handle)
      // Escape releases the pointer, which ends the drag.
      const freeEscape = takeEscape(() => currentTarget.releasePointerCapture(pointerId))
      hold.current = { pointerId, x, y, scale, crop, handle, freeEscape }
    },
    onPointerMove({ pointerId, clientX, clientY }: PointerEvent) {
      const held = hold.current
      if (held?.pointerId !== pointerId) return
      const [dx, dy] = [(clientX - held.x) / held.scale, (clientY - held.y) / held.scale]
      onChange(cropDragged(held.crop, held.handle, dx, dy, frame))
    },
    onPointerUp: end,
    onPointerCancel: end,
    onLostPointerCapture: end,
  }
}

function handleOf(target: EventTarget) {
  const name =
    target instanceof Element && target.closest('[data-handle]')?.getAttribute('data-handle')
  return name === 'move' ? name : HANDLES.find(([handle]) => handle === name)?.[0]
}
