import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { type DragEvent, useCallback, useState } from 'react'
import { Icon } from '../../kit/look/icon.tsx'
import { CdnImg } from '../../kit/media/cdn-img.tsx'
import { LazyVideo } from '../../kit/media/lazy-video.tsx'
import { GlassLabel } from '../../kit/player/glass-label.tsx'
import { TileBusy, TileFailure } from '../../kit/tiles/tile-cover.tsx'
import { cn } from '../../lib/cn.ts'
import { CardLabel } from '../card/card-label.tsx'
import { writeTileDrag } from '../entry/tile-drag.ts'
import { isDownloadable } from '../grid/use-selection.ts'
import { libraryTextPending } from '../items/text-version.ts'
import { useTicketOf } from '../items/ticket-of.ts'
import { libraryTileTag } from '../items/tile-tag.ts'
import { LIBRARY_COPY } from '../library-copy.ts'
import { useLibraryNew } from '../seen/seen-visit.ts'
import { PANEL_COPY as COPY } from './panel-copy.ts'
import type { PanelTile } from './panel-tiles.ts'

const DRAGGED_WIDTH = 72
const PICTURE = 'relative block aspect-9/16 w-full overflow-hidden rounded-md bg-glass-2'

interface ChatLibraryTileProps {
  tile: PanelTile
  draggable: boolean
  onOpen: (tile: PanelTile) => void
}

export function ChatLibraryTile({ tile, draggable, onOpen }: ChatLibraryTileProps) {
  const [dragged, setDragged] = useState(false)
  const { name, item } = tile
  const isBeingMade = tile.status === 'generating'
  if (tile.notMade) return <NotMadeTile tile={tile} />

  function startDrag(event: DragEvent<HTMLElement>) {
    const { dataTransfer, currentTarget } = event
    writeTileDrag(dataTransfer, tile)
    dataTransfer.effectAllowed = 'copy'
    showSmall(currentTarget, dataTransfer)
    setDragged(true)
  }

  return (
    <div className="min-w-0">
      <button
        type="button"
        aria-label={COPY.open(name)}
        title={COPY.open(name)}
        // An unfinished item may only have a still image.
        draggable={draggable && (!item || isDownloadable(item) || item.versions.length > 0)}
        onDragStart={startDrag}
        onDragEnd={() => setDragged(false)}
        onClick={() => onOpen(tile)}
        className={cn(PICTURE, 'transition-opacity', dragged && 'opacity-40')}
      >
        <TilePicture tile={tile} blurred={isBeingMade} />
        {isBeingMade && <TileBusy text={LIBRARY_COPY.statuses.generating} />}
        {item && libraryTextPending(item) === 'failed' && (
          <TileFailure text={LIBRARY_COPY.text.notSaved[item.media]} />
        )}
        <span className="absolute inset-x-2 top-2 flex gap-1.5 overflow-hidden">
          {item ? <ItemLabel item={item} tile={tile} /> : <GlassLabel>{wordOf(tile)}</GlassLabel>}
        </span>
      </button>
      <TileName name={name} />
    </div>
  )
}

const TileName = ({ name }: { name: string }) => (
  <div title={name} className="mt-1.5 truncate text-13 text-ink-1">
    {name}
  </div>
)

const NotMadeTile = ({ tile: { name, reason } }: { tile: PanelTile }) => (
  <div className="min-w-0">
    <div role="img" aria-label={COPY.notMade(name)} className={cn(PICTURE, 'text-ink-4')}>
      <Icon name="video" size={24} className="absolute inset-0 m-auto" />
      <GlassLabel className="absolute top-2 left-2 bg-glass-3 text-ink-2">
        {COPY.tags.notMade}
      </GlassLabel>
    </div>
    <TileName name={name} />
    {reason && <div className="line-clamp-2 text-12 text-ink-3">{reason}</div>}
  </div>
)

interface TilePictureProps {
  tile: PanelTile
  blurred: boolean
}

function TilePicture({ tile: { media, url, poster }, blurred }: TilePictureProps) {
  const picture = poster ?? (media === 'image' ? url : null)
  if (picture) {
    return (
      <CdnImg
        src={picture}
        alt=""
        drawn="fluid"
        draggable={false}
        className={cn('size-full object-cover', blurred && 'scale-110 blur-lg brightness-60')}
      />
    )
  }
  return media === 'video' ? (
    <LazyVideo src={url} tabIndex={-1} className="pointer-events-none size-full object-cover" />
  ) : (
    <Icon name="link" size={24} className="absolute inset-0 m-auto text-ink-3" />
  )
}

/** Uses the same labels as the Library page. */
function ItemLabel({ item, tile }: { item: LibraryItem; tile: PanelTile }) {
  const { isNew, ref } = useLibraryNew(item)
  // The item counts as seen once its tile is visible, not just this label.
  const tileRef = useCallback(
    (label: Element | null) => ref(label?.closest('button') ?? null),
    [ref],
  )
  const tag = libraryTileTag(
    item,
    tile.status === 'review',
    useTicketOf(item.ticketId),
    tile.archived,
  )
  return (
    <span ref={tileRef} className="flex min-w-0 gap-1.5">
      <CardLabel item={item} tag={tag} isNew={isNew} />
    </span>
  )
}

const wordOf = ({ what, media }: PanelTile) => {
  if (media === 'link') return COPY.tags.link
  return what === 'frame' ? COPY.tags.frame : COPY.tags.upload
}

/** Shows only a small picture at the pointer, so that the message box stays visible. */
function showSmall(tile: HTMLElement, data: DataTransfer) {
  const picture = tile.querySelector('img')
  if (!picture) return
  const small = picture.cloneNode()
  if (!(small instanceof HTMLImageElement)) return
  small.style.cssText = `position:fixed;left:-999px;width:${DRAGGED_WIDTH}px;height:auto;border-radius:8px`
  document.body.append(small)
  data.setDragImage(small, DRAGGED_WIDTH / 2, DRAGGED_WIDTH / 2)
  // The browser captures the picture only after this event.
  setTimeout(() => small.remove())
}
