import type { PointerEvent } from 'react'
import { layerName } from '../../overlays/entry/layer-name.ts'
import type { OverlayLayer } from '../../overlays/entry/layer.ts'
import { trackOf } from '../document/tracks.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { barKindOf } from '../layers/bar-kind.ts'
import type { Selection } from '../state/selection.ts'
import { Bar } from './bar.tsx'
import { BAR_INSET, Groove, Lane, ROW_HEIGHT } from './lane.tsx'

const COPY = TEXT_EDITOR_COPY.timeline

export interface BarLaneProps {
  selected: Selection | null
  /** The length of the lane in seconds. */
  length: number
  pxPerSecond: number
  /** From the lane's left edge to the start of the film, in px. */
  offset: number
  onPointerDown: (event: PointerEvent<HTMLElement>) => void
  onSelect: (id: string) => void
}

interface OverlayLaneProps extends BarLaneProps {
  layers: readonly OverlayLayer[]
  /** The id of the overlay that is being dragged. */
  pulled: string | null
}

/** The overlays in rows, with the frontmost at the top. */
export function OverlayLane({
  layers,
  pulled,
  selected,
  length,
  pxPerSecond,
  offset,
  onPointerDown,
  onSelect,
}: OverlayLaneProps) {
  const rows = Math.max(1, ...layers.map((layer) => trackOf(layer) + 1))
  return (
    <Lane label={COPY.overlays}>
      <div className="relative" style={{ height: rows * ROW_HEIGHT }}>
        {Array.from({ length: rows }, (_, row) => (
          <Groove key={row} top={row * ROW_HEIGHT} width={length * pxPerSecond} />
        ))}
        {layers.map((layer) => (
          <Bar
            key={layer.id}
            id={layer.id}
            kind={barKindOf(layer)}
            label={COPY.bar(layerName(layer), layer)}
            start={layer.start}
            end={layer.end}
            pxPerSecond={pxPerSecond}
            offset={offset}
            top={(rows - 1 - trackOf(layer)) * ROW_HEIGHT + BAR_INSET}
            selected={selected?.kind === 'layer' && selected.id === layer.id}
            dragging={pulled === layer.id}
            onPointerDown={onPointerDown}
            onSelect={() => onSelect(layer.id)}
          >
            {layerName(layer)}
          </Bar>
        ))}
      </div>
    </Lane>
  )
}
