import type { ReactNode } from 'react'
import { use, useEffect, useState } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { Chip, Chips } from '../../kit/fields/chip.tsx'
import { useWindowOpen } from '../../kit/layers/window-open.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { useLightbox } from '../../kit/media/lightbox.ts'
import { MediaLightbox } from '../../kit/media/media-lightbox.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { useInfiniteSentinel } from '../../kit/tables/infinite-sentinel.ts'
import { cn } from '../../lib/cn.ts'
import { useLibraryView } from '../entry/library-view.ts'
import { LIBRARY_COPY } from '../library-copy.ts'
import { LibrarySeenContext } from '../seen/seen-visit.ts'
import { ChatLibraryTile } from './chat-library-tile.tsx'
import { PANEL_COPY as COPY } from './panel-copy.ts'
import {
  chatLibraryFilters,
  type PanelCounts,
  type PanelFilter,
  type PanelScope,
} from './panel-filters.ts'
import type { PanelTile } from './panel-tiles.ts'

export interface PanelChoice {
  scope: PanelScope
  filter: PanelFilter
  onFilter: (filter: PanelFilter) => void
  wide: boolean
  /** Whether tiles can be dragged into the message box. */
  drag: boolean
}

export interface PanelList {
  loading: boolean
  loadingMore: boolean
  error: string | null
  hasNextPage: boolean
  loadMore: () => void
  retry: () => void
}

interface PanelViewProps {
  choice: PanelChoice
  /** The tiles that match the filter. */
  tiles: readonly PanelTile[]
  counts: PanelCounts
  /** Null while the chat has nothing in the Library. */
  list: PanelList | null
  /** A control to choose whose creatives are shown. */
  makers?: ReactNode
}

export function PanelView({ choice, tiles, counts, list, makers }: PanelViewProps) {
  const { scope, filter, onFilter, wide, drag } = choice
  const [root, setRoot] = useState<HTMLElement | null>(null)
  const lightbox = useLightbox()
  const visit = use(LibrarySeenContext)
  const cover = visit?.cover
  const isCovered = useWindowOpen()
  useEffect(() => cover?.(isCovered), [cover, isCovered])
  const end = useInfiniteSentinel({
    // After a failure, the operator decides when to retry.
    enabled: root !== null && list !== null && list.hasNextPage && !list.loadingMore && !list.error,
    root,
    onIntersect: () => list?.loadMore(),
  })

  /** A count of 0 is unreliable while the files are still loading. */
  const isCounted = (one: PanelFilter) =>
    counts[one] !== undefined && !(counts[one] === 0 && list?.loading)

  function open({ item, media, url, name, poster }: PanelTile) {
    if (item) {
      visit?.opened(item)
      useLibraryView.getState().open(item)
    } else if (media === 'link') window.open(url, '_blank', 'noopener')
    else if (media !== 'none') lightbox.open({ kind: media, url, name, poster })
  }

  return (
    <>
      <Chips className="shrink-0 gap-1.5 px-3.5 pt-3.5">
        {chatLibraryFilters(scope)
          // Filters that are known to be empty are left out.
          .filter((one) => one === 'all' || one === filter || counts[one] !== 0)
          .map((one) => (
            <Chip
              key={one}
              size="sm"
              selected={one === filter}
              aria-pressed={one === filter}
              onClick={() => onFilter(one)}
            >
              {COPY.filters[one]}
              {isCounted(one) && (
                <span className="ml-1 text-ink-3 tabular-nums">{counts[one]}</span>
              )}
            </Chip>
          ))}
      </Chips>
      <div className="flex min-h-10 shrink-0 items-center justify-between gap-2 px-3.5 text-12 text-ink-3">
        <span role="status" className="line-clamp-2">
          {!list?.loading && LIBRARY_COPY.line(filter, counts[filter] ?? tiles.length, scope)}
        </span>
        {makers ??
          (drag && tiles.length > 0 && (
            // On a narrow page the panel covers the chat, so tiles cannot be dragged there.
            <span className="flex shrink-0 items-center gap-1.5 @max-[760px]/page:hidden">
              <Icon name="plus" size={12} />
              {COPY.drag}
            </span>
          ))}
      </div>
      <div
        ref={setRoot}
        className="min-h-0 flex-1 [scrollbar-gutter:stable] overflow-y-auto pr-1.5 pb-4 pl-3.5"
      >
        <div className={cn('grid gap-x-3 gap-y-4', wide ? 'grid-cols-4' : 'grid-cols-2')}>
          {tiles.map((tile) => (
            <ChatLibraryTile key={tile.key} tile={tile} draggable={drag} onOpen={open} />
          ))}
          {list?.loading &&
            Array.from({ length: 4 }, (_, at) => (
              <Skeleton key={at} className="aspect-9/16 rounded-md" />
            ))}
        </div>
        <div ref={end} />
        {list?.loadingMore && <Spinner className="mx-auto mt-4 block" />}
        {list?.error && (
          <div role="alert" className="mt-4 flex items-center gap-2 text-12 text-red-text">
            <span className="min-w-0 flex-1" title={list.error}>
              {COPY.failed}
            </span>
            <Button size="sm" onClick={list.retry}>
              <Icon name="refresh" />
              {COPY.retry}
            </Button>
          </div>
        )}
      </div>
      <MediaLightbox media={lightbox.media} onClose={lightbox.close} />
    </>
  )
}
