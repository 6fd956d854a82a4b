import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { useReviewQueue } from '../../work/results/review-queue.ts'
import { chatFeedFilter, chatLibraryCounts, chatLibraryShows } from './panel-filters.ts'
import {
  chatNotMadeTiles,
  chatOwnTiles,
  libraryTiles,
  type PanelTile,
  withoutNotMade,
} from './panel-tiles.ts'
import { type PanelChoice, type PanelList, PanelView } from './panel-view.tsx'
import { useTileStatus } from './tile-status.ts'
import { panelListOf, usePanelFeed, useAutoLoadMore } from './use-panel-feed.ts'

/** A chat has few enough files to load them all, so that they can be counted. */
const CHAT_PAGES_MAX = 10

interface ChatFilesProps {
  choice: PanelChoice
  snapshot: TicketSnapshot
  /** The ids of the chat and its jobs. */
  ticketIds: ReadonlySet<string>
  /**
   * The id under which the Library lists the chat's files. Null if the Library does not know the
   * chat.
   */
  remoteId: string | null
  /** Changes whenever the chat has made something new. */
  made: string
}

/** The files that a chat has made or received. */
export const ChatFiles = ({ remoteId, ...rest }: ChatFilesProps) =>
  remoteId === null ? (
    <OwnFiles {...rest} fed={[]} list={null} />
  ) : (
    <FeedFiles {...rest} remoteId={remoteId} />
  )

function FeedFiles({ remoteId, ...rest }: ChatFilesProps & { remoteId: string }) {
  const feed = usePanelFeed(chatFeedFilter(remoteId), rest.made)
  const statusOf = useTileStatus()
  const { items, status, hasNextPage, pages } = feed
  useAutoLoadMore(
    status === 'ready' && hasNextPage && pages < CHAT_PAGES_MAX,
    pages,
    feed.feed.loadMore,
  )
  const isArchived = rest.snapshot.ticket.archivedAt !== null
  return (
    <OwnFiles {...rest} fed={libraryTiles(items, statusOf, isArchived)} list={panelListOf(feed)} />
  )
}

type OwnFilesProps = Omit<ChatFilesProps, 'remoteId' | 'made'> & {
  /** The chat's tiles from the Library. */
  fed: readonly PanelTile[]
  list: PanelList | null
}

function OwnFiles({ choice, snapshot, ticketIds, fed, list }: OwnFilesProps) {
  const { frameSets } = useReviewQueue()
  const own = chatOwnTiles(
    snapshot.messages,
    frameSets.filter(({ id }) => ticketIds.has(id)),
  )
  const notMade = chatNotMadeTiles(snapshot.ticket.execution, fed)
  const isToReview = ({ status }: PanelTile) => status === 'review'
  // The Library lists key frames as soon as they are drawn, so those waiting for a review would
  // appear twice.
  const waiting = new Set(own.filter(isToReview).map(({ url }) => url))
  const tiles = [
    ...own.filter(isToReview),
    ...withoutNotMade(fed, notMade).filter(
      ({ what, url }) => what !== 'frame' || !waiting.has(url),
    ),
    ...own.filter((tile) => !isToReview(tile)),
    ...notMade,
  ]
  return (
    <PanelView
      choice={choice}
      tiles={tiles.filter((tile) => chatLibraryShows(tile, choice.filter))}
      counts={chatLibraryCounts(tiles)}
      list={list}
    />
  )
}
