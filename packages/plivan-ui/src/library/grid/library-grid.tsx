import type { LibraryItem } from '@plivan/contract/records/library.ts'
import type { MouseEvent } from 'react'
import { useProducts } from '../../brands/entry/use-products.ts'
import { useCostPerOrder } from '../../campaigns/entry/cost-per-order.ts'
import type { AccountData } from '../../core/store/plivan-state.ts'
import { MediaTileSkeleton } from '../../kit/media/media-tile.tsx'
import { money2 } from '../../lib/figures.ts'
import type { ReviewQueue } from '../../work/results/review-queue.ts'
import { LibraryCard } from '../card/library-card.tsx'
import { libraryItemProductId } from '../items/item-product.ts'
import { reviewHandleOf } from '../items/review-handle.ts'
import { LIBRARY_COPY } from '../library-copy.ts'
import { FrameSetTile } from '../making/frame-set-tile.tsx'
import { LibraryGeneratingTile } from '../making/generating-tile.tsx'
import { generatingWaitOf } from '../making/generating-wait.ts'
import { TileGrid } from './tile-grid.tsx'
import type { LibraryGridTile } from './use-grid-tiles.ts'

interface LibraryGridProps {
  tiles: readonly LibraryGridTile[]
  loading: 'first' | 'more' | null
  queue: ReviewQueue
  tickets: AccountData['tickets']
  isArchived: (item: LibraryItem) => boolean
  selecting: boolean
  isPicked: (id: string) => boolean
  onPick: (item: LibraryItem, event: MouseEvent) => void
  onOpen: (item: LibraryItem) => void
  onChanged: (item: LibraryItem) => void
  onSize: (item: LibraryItem, width: number, height: number) => void
  onFrameSize: (tileId: string, width: number, height: number) => void
}

/** All tiles of the Library in one grid. */
export function LibraryGrid({
  tiles,
  loading,
  queue,
  tickets,
  isArchived,
  selecting,
  isPicked,
  onFrameSize,
  ...handlers
}: LibraryGridProps) {
  const { find } = useProducts()
  const { ofRender, currency } = useCostPerOrder()

  const firstWaiting = tiles.findIndex(
    (tile) => tile.kind === 'set' || (tile.kind === 'work' && generatingWaitOf(tile.job) !== null),
  )

  function productNameOf(item: LibraryItem) {
    const id = libraryItemProductId(item)
    return (id && find(id)?.name) || item.product || null
  }

  function performanceOf({ id }: LibraryItem) {
    const cost = ofRender(id)
    return cost && LIBRARY_COPY.card.performance(money2(cost.cpo, currency))
  }

  function draw(tile: LibraryGridTile, ratio: number, index: number) {
    switch (tile.kind) {
      case 'coming':
        return (
          // Appears with a delay, to avoid a flash when the answer is quick.
          <div className="animate-fade-in [animation-delay:150ms]">
            <MediaTileSkeleton ratio={ratio} />
          </div>
        )
      case 'set':
        return (
          <FrameSetTile
            set={tile.set}
            ratio={ratio}
            faint={selecting}
            isHighlighted={index === firstWaiting}
            onFrameSize={(width, height) => onFrameSize(tile.id, width, height)}
          />
        )
      case 'work': {
        const { job, item } = tile
        return (
          <LibraryGeneratingTile
            job={job}
            {...(item && { name: item.name, picture: item.posterUrl ?? job.thumbUrl })}
            ratio={ratio}
            faint={selecting}
            isHighlighted={index === firstWaiting}
          />
        )
      }
      case 'item': {
        const { item } = tile
        return (
          <LibraryCard
            item={item}
            ratio={ratio}
            place={index}
            productName={productNameOf(item)}
            performance={performanceOf(item)}
            archived={isArchived(item)}
            review={reviewHandleOf(item, queue, tickets)}
            pick={{ selecting, picked: isPicked(item.id) }}
            {...handlers}
          />
        )
      }
    }
  }

  const label = loading === 'first' ? LIBRARY_COPY.loading : LIBRARY_COPY.grid
  return <TileGrid label={label} tiles={tiles} draw={draw} busy={loading !== null} />
}
