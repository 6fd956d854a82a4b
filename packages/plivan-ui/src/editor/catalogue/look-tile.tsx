import { useEffect } from 'react'
import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import type { CatalogueEntry } from '../../overlays/entry/catalogue.ts'
import type { DesignWords } from '../../overlays/entry/layer.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { previewLayer, TILE_PREVIEW_DURATION } from '../layers/new-layer.ts'
import type { MeasuredSize } from '../layers/size-layer.ts'
import { useLiveCanvas } from '../stage/use-live-canvas.ts'

const COPY = TEXT_EDITOR_COPY.add

/** The entrance is over by then, and nothing has left yet. In seconds. */
const TILE_PREVIEW_AT = 2.6

interface CatalogueTileProps {
  entry: CatalogueEntry
  words: DesignWords
  /** Null until the look is measured. */
  size: MeasuredSize | null
  hidden: boolean
  ready: boolean
  onPick: (entry: CatalogueEntry, size: MeasuredSize) => void
  /** On a still picture it matters whether a look moves. */
  picture: boolean
  animated: boolean
}

/** A look with the seller's own words. */
export function CatalogueTile({
  entry,
  words,
  size,
  hidden,
  ready,
  onPick,
  picture,
  animated,
}: CatalogueTileProps) {
  const { canvas, host } = useLiveCanvas()
  useEffect(() => {
    if (!canvas || !size || hidden) return
    canvas.paint([previewLayer(entry, words, size)], TILE_PREVIEW_DURATION, TILE_PREVIEW_AT)
  }, [canvas, entry, words, size, hidden])

  return (
    <button
      type="button"
      hidden={hidden}
      title={entry.name}
      aria-label={picture ? COPY.putOnPicture(entry.name, animated) : COPY.putOnVideo(entry.name)}
      disabled={!size || !ready}
      onClick={() => size && onPick(entry, size)}
      className="group/tile flex min-w-0 flex-col gap-1 text-left outline-none disabled:cursor-default"
    >
      <span
        className={cn(
          'relative block aspect-9/16 w-full overflow-hidden rounded-sm bg-linear-to-b from-[#33333d] to-[#1b1b21] outline-offset-0',
          'group-hover/tile:outline-2 group-hover/tile:outline-blue group-focus-visible/tile:outline-2 group-focus-visible/tile:outline-blue',
          !size && 'animate-shimmer bg-shimmer',
        )}
      >
        <span ref={host} className="absolute inset-0" />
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
