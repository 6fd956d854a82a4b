import type { PointerEvent } from 'react'
import { usePointerDrag } from '../../kit/watch/pointer-drag.ts'
import { CW } from '../../overlays/entry/canvas.ts'
import type { OverlayLayer } from '../../overlays/entry/layer.ts'
import { leaveField } from '../edit-words.ts'
import { layerAt } from '../layers/layer-at.ts'
import { canMove } from '../layers/layer-box.ts'
import { dragged, type Guides, NO_GUIDES } from '../layers/move-layer.ts'
import { type Corner, CORNERS, pulledCorner } from '../layers/size-layer.ts'

/** A layer as a gesture would leave it. */
export interface LayerDraft {
  layer: OverlayLayer
  guides: Guides
}

interface StageGestures {
  layers: readonly OverlayLayer[]
  selectedId: string | null
  enabled: boolean
  /** The playhead's time, in seconds. */
  time: () => number
  onSelect: (id: string | null) => void
  onCommit: (layer: OverlayLayer, how: 'move' | 'resize') => void
}

interface Grip {
  id: string
  corner: Corner | undefined
  /** Screen px per canvas px. */
  scale: number
}

/**
 * Selects, moves and resizes layers with the pointer. The document changes only when the pointer is
 * released.
 */
export function useStageGestures({
  layers,
  selectedId,
  enabled,
  time,
  onSelect,
  onCommit,
}: StageGestures) {
  const targetAt = (point: CanvasPoint) => layerAt(layers, point, time(), selectedId)

  const { draft, onPointerDown, cancel } = usePointerDrag<
    Grip,
    LayerDraft & { how: 'move' | 'resize' }
  >({
    grab(event) {
      const point = canvasPoint(event)
      if (!enabled || !point || onControl(event.target)) return
      const corner = cornerOf(event.target)
      const target = corner ? layers.find(({ id }) => id === selectedId) : targetAt(point)
      leaveField()
      onSelect(target?.id ?? null)
      if (!target || !canMove(target)) return
      // Keeps the browser from dragging the picture. This also prevents the default focus, so the
      // stage is focused here.
      event.preventDefault()
      event.currentTarget.focus({ preventScroll: true })
      return { id: target.id, corner, scale: point.scale }
    },
    drag({ id, corner, scale }, dx, dy) {
      const layer = layers.find((other) => other.id === id)
      if (!layer) return
      const [x, y] = [dx / scale, dy / scale]
      return corner
        ? { layer: pulledCorner(layer, corner, x, y), guides: NO_GUIDES, how: 'resize' }
        : { ...dragged(layer, x, y), how: 'move' }
    },
    commit: ({ layer, how }) => onCommit(layer, how),
  })

  return {
    draft: draft ?? null,
    cancel,
    handlers: {
      onPointerDown,
      /** Changes the cursor over a layer that can be moved. */
      onPointerMove(event: PointerEvent<HTMLElement>) {
        const point = enabled && event.buttons === 0 && canvasPoint(event)
        const target = point && targetAt(point)
        event.currentTarget.toggleAttribute('data-over', Boolean(target && canMove(target)))
      },
      onPointerLeave: (event: PointerEvent<HTMLElement>) =>
        event.currentTarget.removeAttribute('data-over'),
    },
  }
}

interface CanvasPoint {
  x: number
  y: number
  scale: number
}

type Placed = Pick<PointerEvent<HTMLElement>, 'currentTarget' | 'clientX' | 'clientY'>

/** The point on the canvas at which an event happened; null if the stage is not laid out yet. */
export function canvasPoint({ currentTarget, clientX, clientY }: Placed): CanvasPoint | null {
  const { left, top, width } = currentTarget.getBoundingClientRect()
  const scale = width / CW
  return scale > 0 ? { x: (clientX - left) / scale, y: (clientY - top) / scale, scale } : null
}

const onControl = (target: EventTarget) =>
  target instanceof Element && target.closest('button, a, input') !== null

function cornerOf(target: EventTarget) {
  const name = target instanceof Element && target.closest('[data-corner]')
  return name ? CORNERS.find((corner) => corner === name.getAttribute('data-corner')) : undefined
}
