import { type ComponentProps, useEffect, useMemo } from 'react'
import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { type Box, CH, CW } from '../../overlays/entry/canvas.ts'
import { type CatalogueEntry, isBandItem } from '../../overlays/entry/catalogue.ts'
import type { DesignWords, OverlayLayer } from '../../overlays/entry/layer.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { layerBox } from '../layers/layer-box.ts'
import { previewLayer, TILE_PREVIEW_DURATION } from '../layers/new-layer.ts'
import type { MeasuredSize } from '../layers/size-layer.ts'
import { useLiveCanvas } from '../stage/use-live-canvas.ts'

const COPY = TEXT_EDITOR_COPY.add

/** The time that a tile shows, in seconds: after the entrance and before the exit. */
const TILE_PREVIEW_AT = 2.6

/** The largest share of a tile's width and height that a look fills. */
const FILLS = { w: 0.88, h: 0.84 }
/** The height of a tile relative to its width. */
const TILE_HEIGHT = 0.75

/** Places the canvas on a tile so that the look is centred and as large as the tile allows. */
function canvasPlace(entry: CatalogueEntry, layer: OverlayLayer) {
  const look = viewOf(entry, layer)
  const width = Math.min((FILLS.w * CW) / look.w, (FILLS.h * TILE_HEIGHT * CW) / look.h)
  return {
    width: `${100 * width}%`,
    translate: `-50% ${(-100 * (look.y + look.h / 2)) / CH}%`,
  }
}

/** The part of the canvas that a tile shows. */
function viewOf({ id, kind }: CatalogueEntry, layer: OverlayLayer): Box {
  const box = layerBox(layer)
  // A band repeats its words, so showing a part of it is enough.
  if (isBandItem(id)) return { ...box, w: (FILLS.w * CW) / 1.5 }
  // An end card fills the tile. Its words are around this height.
  if (kind === 'full') return { x: 0, y: 290, w: FILLS.w * CW, h: 1 }
  // The marker's words are above its ring.
  return id === 'marker' ? { ...box, y: box.y - 110, h: box.h + 120 } : box
}

interface CatalogueTileProps extends Pick<ComponentProps<'button'>, 'tabIndex' | 'onFocus'> {
  entry: CatalogueEntry
  words: DesignWords
  /** Null until the look is measured. */
  size: MeasuredSize | null
  hidden: boolean
  ready: boolean
  onPick: (entry: CatalogueEntry) => void
  /** True when editing a still picture. The tile then marks animated looks. */
  picture: boolean
  animated: boolean
}

/** The tile of a look, drawn with the shop's own words. */
export function CatalogueTile({
  entry,
  words,
  size,
  hidden,
  ready,
  onPick,
  picture,
  animated,
  ...stop
}: CatalogueTileProps) {
  const { canvas, host } = useLiveCanvas()
  const layer = useMemo(() => size && previewLayer(entry, words, size), [entry, words, size])
  useEffect(() => {
    if (!canvas || !layer || hidden) return
    canvas.paint([layer], TILE_PREVIEW_DURATION, TILE_PREVIEW_AT)
  }, [canvas, layer, hidden])

  return (
    <button
      type="button"
      hidden={hidden}
      title={entry.name}
      aria-label={picture ? COPY.putOnPicture(entry.name, animated) : COPY.putOnVideo(entry.name)}
      disabled={!size || !ready}
      {...stop}
      onClick={() => onPick(entry)}
      className="group/tile flex min-w-0 flex-col gap-1 text-left outline-none disabled:cursor-default"
    >
      <span
        className={cn(
          'relative block aspect-4/3 w-full overflow-hidden rounded-sm bg-linear-to-b from-[#33333d] to-[#1b1b21] outline-offset-0',
          'group-hover/tile:outline-2 group-hover/tile:outline-blue group-focus-visible/tile:outline-2 group-focus-visible/tile:outline-blue',
          !size && 'animate-shimmer bg-shimmer',
        )}
      >
        <span
          className="absolute top-1/2 left-1/2 aspect-9/16 w-full"
          style={layer ? canvasPlace(entry, layer) : undefined}
        >
          <span ref={host} className="absolute inset-0" />
        </span>
        {picture && animated && (
          <span className="absolute top-1 right-1 flex size-4.5 items-center justify-center rounded-pill bg-black/60 text-white">
            <Icon name="play" size={10} />
          </span>
        )}
      </span>
      <span className="truncate text-11 text-ink-2">{entry.name}</span>
    </button>
  )
}
