import { LIBRARY_AUTOLOAD_PAGES } from '@plivan/contract/records/library-query.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { usePlivan } from '../core/store/plivan-store.ts'
import { Button } from '../kit/buttons/button.tsx'
import { Banner } from '../kit/layout/banner.tsx'
import { useInfiniteSentinel } from '../kit/tables/infinite-sentinel.ts'
import type { WorkInMaking } from '../work/jobs/work-in-making.ts'
import type { ReviewQueue } from '../work/results/review-queue.ts'
import type { LibraryFeedFilter } from './feed/feed-filter.ts'
import type { useLibraryFeed } from './feed/use-library-feed.ts'
import { LibraryGrid } from './grid/library-grid.tsx'
import { useGridTiles } from './grid/use-grid-tiles.ts'
import type { useSelection } from './grid/use-selection.ts'
import { useChatArchivedOf } from './items/use-chat-archived-of.ts'
import { LIBRARY_COPY as COPY } from './library-copy.ts'
import { NoMatches, ReadFailed, SlowNotice } from './library-states.tsx'
import { useMakingTiles } from './making/use-making-tiles.ts'

/** Loads the next page this far ahead, so that scrolling does not reach the end of the list. */
const READ_AHEAD = '2000px 0px'

interface LibraryContentProps {
  list: ReturnType<typeof useLibraryFeed>
  filter: LibraryFeedFilter
  work: readonly WorkInMaking[]
  queue: ReviewQueue
  /** Whether the board is loaded. Until then, work that has no items yet may be missing. */
  isBoardKnown: boolean
  /** Whether the operator has set any filter. */
  isFiltered: boolean
  /** Whether an empty list means that all matching items are archived, declined or failed. */
  isPutAway: boolean
  picks: ReturnType<typeof useSelection>
  onOpen: (item: LibraryItem) => void
  onClearFilters: () => void
}

/** The tiles, or the reason why there are none. */
export function LibraryContent({
  list,
  filter,
  work,
  queue,
  isBoardKnown,
  isFiltered,
  isPutAway,
  picks,
  onOpen,
  onClearFilters,
}: LibraryContentProps) {
  const { items, status, error, errorCode, failed, hasNextPage, pages, total, feed } = list
  const tickets = usePlivan((state) => state.tickets)
  const { frameCards } = queue
  const making = useMakingTiles({ items, work, frameCards, tickets, filter })
  const loading = status === 'loading' ? 'first' : status === 'loading-more' ? 'more' : null
  const { tiles, onSize, onFrameSize } = useGridTiles(making, items, loading)
  const isArchived = useChatArchivedOf(filter.hideArchived === false)

  const readsOn = pages < LIBRARY_AUTOLOAD_PAGES
  const end = useInfiniteSentinel({
    enabled: hasNextPage && status === 'ready' && readsOn,
    onIntersect: feed.loadMore,
    rootMargin: READ_AHEAD,
  })

  const failure = { reason: error ?? '', code: errorCode, onRetry: feed.retry }
  if (status === 'error' && items.length === 0) {
    return <ReadFailed title={COPY.failed.title} {...failure} />
  }
  if (tiles.length === 0) {
    return (
      isBoardKnown && (
        <NoMatches
          search={filter.q ?? ''}
          noStatus={filter.status?.length === 0}
          isFiltered={isFiltered}
          isPutAway={isPutAway}
          onClear={onClearFilters}
        />
      )
    )
  }
  return (
    <>
      {loading === 'first' && <SlowNotice onRetry={feed.restart} />}
      {failed === 'refresh' && (
        <Banner
          tone="amber"
          title={COPY.failed.refreshTitle}
          action={
            <Button size="sm" variant="ghost" onClick={feed.retry}>
              {COPY.failed.retry}
            </Button>
          }
          className="mb-4"
        />
      )}
      <LibraryGrid
        tiles={tiles}
        loading={loading}
        queue={queue}
        tickets={tickets}
        isArchived={isArchived}
        selecting={picks.selecting}
        isPicked={picks.isPicked}
        onPick={picks.pick}
        onOpen={onOpen}
        onChanged={feed.replace}
        onSize={onSize}
        onFrameSize={onFrameSize}
      />
      {failed === 'more' && <ReadFailed title={COPY.failed.moreTitle} {...failure} />}
      <div ref={end} />
      {hasNextPage && status === 'ready' && !readsOn && (
        <Button className="mx-auto mt-2" onClick={feed.loadMore}>
          {COPY.more(total === null ? null : total - items.length)}
        </Button>
      )}
    </>
  )
}
