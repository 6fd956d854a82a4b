import type { LibraryItem } from '@plivan/contract/records/library.ts'
import type { ReactNode } from 'react'
import { showFailure } from '../../work/answers/show-result.ts'
import { useReviewQueue } from '../../work/results/review-queue.ts'
import { useLibraryFacets } from '../feed/use-library-facets.ts'
import { LibraryCreatorsMenu } from '../filters/creators-menu.tsx'
import type { Creators } from '../filters/creators.ts'
import { useLibraryCreatedBy } from '../filters/member-choices.ts'
import { archivedRows } from './archived-rows.ts'
import { PANEL_COPY } from './panel-copy.ts'
import { chatLibraryFeedFilter, chatLibraryShows, type PanelCounts } from './panel-filters.ts'
import { libraryTiles } from './panel-tiles.ts'
import { type PanelChoice, PanelView } from './panel-view.tsx'
import { useTileStatus } from './tile-status.ts'
import { panelListOf, usePanelFeed, useAutoLoadMore } from './use-panel-feed.ts'

/** More pages load automatically until this many tiles are shown, but only up to a limit. */
const LIBRARY_TILES_MIN = 12
const LIBRARY_PAGES_AUTO = 8

interface WholeLibraryProps {
  choice: PanelChoice
  /** Changes whenever the chat has made something new. */
  made: string
}

/** The creatives of all chats. */
export function WholeLibrary({ choice, made }: WholeLibraryProps) {
  const makers = useLibraryCreatedBy()
  const by = makers.by ?? []
  const { counts, facets } = useLibraryCounts(by)

  function choose(creators: Creators) {
    makers.set(creators).catch((error: unknown) => {
      showFailure(error, 'chat_library_created_by_save', PANEL_COPY.makersFailed)
    })
  }

  const parts = {
    choice,
    made,
    by,
    counts,
    makers: <LibraryCreatorsMenu value={by} facets={facets} onChange={choose} />,
  }
  return choice.filter === 'archived' ? <ArchivedPanel {...parts} /> : <FedPanel {...parts} />
}

/** Counts the tiles that each filter would show, among the creatives of these members. */
function useLibraryCounts(by: Creators) {
  const facets = useLibraryFacets(chatLibraryFeedFilter('all', by))
  const videos = useLibraryFacets({ type: 'video', createdBy: by, hideArchived: true })
  const queue = useReviewQueue()
  const counts: PanelCounts = {
    review: queue.videos.length + queue.pictures.length,
    ...(facets && { all: facets.total, declined: facets.status.rejected ?? 0 }),
    ...(facets?.archived != null && { archived: facets.archived }),
    ...(videos && { ready: videos.status.ready ?? 0 }),
  }
  return { counts, facets }
}

interface ListProps extends WholeLibraryProps {
  by: Creators
  counts: PanelCounts
  makers: ReactNode
}

function FedPanel({ choice, made, by, counts, makers }: ListProps) {
  const feed = usePanelFeed(chatLibraryFeedFilter(choice.filter, by), made)
  const statusOf = useTileStatus()
  const { items, status, hasNextPage, pages } = feed
  const tiles = libraryTiles(items, statusOf, false).filter((tile) =>
    chatLibraryShows(tile, choice.filter),
  )
  const isShort = tiles.length < LIBRARY_TILES_MIN && pages < LIBRARY_PAGES_AUTO
  useAutoLoadMore(status === 'ready' && hasNextPage && isShort, pages, feed.feed.loadMore)
  return (
    <PanelView
      choice={choice}
      tiles={tiles}
      counts={counts}
      list={panelListOf(feed)}
      makers={feed.createdBySupported && makers}
    />
  )
}

const NO_ROWS: readonly LibraryItem[] = []

/** The creatives of archived chats: the rows that are missing from the list without archived chats. */
function ArchivedPanel({ choice, made, by, counts, makers }: ListProps) {
  const all = usePanelFeed(chatLibraryFeedFilter('archived', by), made)
  const live = usePanelFeed(chatLibraryFeedFilter('all', by), made)
  const statusOf = useTileStatus()

  const isLiveRead =
    live.status !== 'loading' && !(live.status === 'error' && live.items.length === 0)
  const { rows, behind } = archivedRows(
    isLiveRead ? all.items : NO_ROWS,
    live.items,
    live.hasNextPage,
  )
  const tiles = libraryTiles(rows, statusOf, true)

  const bothReady = all.status === 'ready' && live.status === 'ready'
  const isShort = tiles.length < LIBRARY_TILES_MIN && all.pages < LIBRARY_PAGES_AUTO
  const loadMore = behind ? live.feed.loadMore : all.feed.loadMore
  const isWanted = behind ? live.hasNextPage : all.hasNextPage && isShort
  useAutoLoadMore(bothReady && isWanted, all.pages + live.pages, loadMore)

  const lists = [panelListOf(all), panelListOf(live)]
  return (
    <PanelView
      choice={choice}
      tiles={tiles}
      counts={counts}
      makers={all.createdBySupported && makers}
      list={{
        loading: lists.some(({ loading }) => loading),
        loadingMore: lists.some(({ loadingMore }) => loadingMore),
        error: lists.find(({ error }) => error)?.error ?? null,
        hasNextPage: all.hasNextPage || behind,
        loadMore,
        retry: () => lists.filter(({ error }) => error).forEach(({ retry }) => retry()),
      }}
    />
  )
}
