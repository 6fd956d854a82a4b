import type { LivePlayer } from '../../kit/player/live-player.ts'
import { cn } from '../../lib/cn.ts'
import { layerName } from '../../overlays/entry/layer-name.ts'
import type { OverlayLayer } from '../../overlays/entry/layer.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { canMove, layerBox } from '../layers/layer-box.ts'
import { type Corner, CORNERS } from '../layers/size-layer.ts'
import { useAtPlayhead } from '../state/use-at-playhead.ts'
import { placeOf } from './place-of.ts'

/** How many seconds the playhead may be outside the layer's time before the frame fades. */
const OFF_ITS_TIME = 0.05

const CORNER_CLASS: Record<Corner, string> = {
  nw: 'top-0 left-0 cursor-nwse-resize',
  ne: 'top-0 left-full cursor-nesw-resize',
  sw: 'top-full left-0 cursor-nesw-resize',
  se: 'top-full left-full cursor-nwse-resize',
}

interface SelectionFrameProps {
  /** The selected layer, or the current gesture's draft of it. */
  layer: OverlayLayer
  player: LivePlayer | null
}

export function SelectionFrame({ layer, player }: SelectionFrameProps) {
  const hasHandles = canMove(layer)
  const isOff = useAtPlayhead(
    player,
    (seconds) => seconds < layer.start - OFF_ITS_TIME || seconds > layer.end + OFF_ITS_TIME,
  )
  return (
    <div
      role="img"
      aria-label={TEXT_EDITOR_COPY.stage.selected(layerName(layer))}
      className={cn(
        'pointer-events-none absolute border-[1.5px] border-[#5b97ff]',
        !hasHandles && 'border-dashed',
        isOff && 'border-dashed opacity-30',
      )}
      style={placeOf(layerBox(layer))}
    >
      {hasHandles &&
        CORNERS.map((corner) => (
          <span
            key={corner}
            data-corner={corner}
            className={cn(
              'pointer-events-auto absolute size-3 -translate-1/2 rounded-3 bg-white shadow-[0_0_0_1px_#5b97ff,0_1px_3px_rgb(0_0_0/40%)] after:absolute after:-inset-[7.5px]',
              CORNER_CLASS[corner],
            )}
          />
        ))}
    </div>
  )
}
