import type { ExecutionVideo, TicketExecution } from '@plivan/contract/records/execution.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'
import type { Message, MessageAttachment } from '@plivan/contract/records/message.ts'
import { sanitizeUrl } from '../../kit/media/sanitize-url.ts'
import type { MakingSet } from '../../work/results/making-sets.ts'
import { videoReasonLine } from '../../work/runs/video-failure.ts'
import { videoTally } from '../../work/runs/video-tally.ts'
import { libraryFramesOf, libraryKindOf } from '../items/item-kind.ts'
import { PANEL_COPY } from './panel-copy.ts'

export type TileStatus = 'generating' | 'review' | 'ready' | 'draft' | 'rejected'

/** A file in the panel next to a chat. */
export interface PanelTile {
  /** Unique within the panel. */
  key: string
  what: 'video' | 'picture' | 'frame' | 'upload'
  status: TileStatus | null
  /** `none` is for a video that was not made and has no file. */
  media: 'video' | 'image' | 'link' | 'none'
  url: string
  /** A still image of the video. */
  poster: string | null
  name: string
  /** Whether the operator sent the file as an example to follow. */
  reference: boolean
  item: LibraryItem | null
  notMade: boolean
  /** Why the video was not made. */
  reason: string | null
  /** Whether the file's chat is archived. */
  archived: boolean
}

const PLAIN = {
  status: null,
  poster: null,
  reference: false,
  item: null,
  notMade: false,
  reason: null,
  archived: false,
} as const

const frameTile = (key: string, url: string, name: string): PanelTile => ({
  ...PLAIN,
  key,
  what: 'frame',
  media: 'image',
  url,
  name,
})

/** The tiles of Library items, in the order of the list. */
export const libraryTiles = (
  items: readonly LibraryItem[],
  statusOf: (item: LibraryItem) => TileStatus,
  archived: boolean,
) => items.flatMap((item) => tilesOfItem(item, statusOf)).map((tile) => ({ ...tile, archived }))

function tilesOfItem(item: LibraryItem, statusOf: (item: LibraryItem) => TileStatus): PanelTile[] {
  const { id, name, media, url, posterUrl } = item
  const kind = libraryKindOf(item)
  if (kind === 'key_frames') {
    return libraryFramesOf(item).map((frame) =>
      frameTile(`${id}:${frame.index}`, frame.url, PANEL_COPY.frame(name, frame.index)),
    )
  }
  const poster = media === 'video' ? posterUrl : null
  const file = { ...PLAIN, key: id, media, url, poster, name }
  if (kind === 'upload') return [{ ...file, what: 'upload' }]
  return [{ ...file, what: media === 'video' ? 'video' : 'picture', status: statusOf(item), item }]
}

/** The key frames that wait for a review, and the files that the operator sent. */
export const chatOwnTiles = (
  messages: readonly Pick<Message, 'attachments' | 'createdAt'>[],
  sets: readonly Pick<MakingSet, 'stop' | 'all'>[],
) => [...sets.flatMap(framesToReview), ...sentFiles(messages)]

const framesToReview = ({ stop, all }: Pick<MakingSet, 'stop' | 'all'>): PanelTile[] =>
  (stop === 'frames' ? all : [])
    .flatMap(({ id, name, frames, picture }) => {
      if (frames.length === 0) return picture ? frameTile(`review:${id}`, picture, name) : []
      return frames.map(({ index, url }) =>
        frameTile(`review:${id}:${index}`, url, PANEL_COPY.frame(name, index)),
      )
    })
    .map((tile) => ({ ...tile, status: 'review' }))

function sentFiles(messages: readonly Pick<Message, 'attachments' | 'createdAt'>[]) {
  const tiles = new Map<string, PanelTile>()
  const newestFirst = messages.toSorted((a, b) => b.createdAt.localeCompare(a.createdAt))
  for (const attachment of newestFirst.flatMap(({ attachments }) => attachments)) {
    const tile = sentFile(attachment)
    // A file that was sent twice is listed once, at its latest position.
    if (tile && !tiles.has(tile.key)) tiles.set(tile.key, tile)
  }
  return [...tiles.values()]
}

function sentFile({ key, name, kind, url, downloadUrl, role }: MessageAttachment) {
  if (kind !== 'url' && kind !== 'image' && kind !== 'video') return null
  const address = kind === 'url' ? sanitizeUrl(url) : (sanitizeUrl(downloadUrl) ?? sanitizeUrl(url))
  if (!address) return null
  return {
    ...PLAIN,
    key: `upload:${key ?? address}`,
    what: 'upload',
    media: kind === 'url' ? 'link' : kind,
    url: address,
    name,
    reference: role === 'reference',
  } satisfies PanelTile
}

/**
 * The videos and pictures that the chat did not make, with the reasons. `fed` holds the chat's
 * tiles from the Library.
 */
export const chatNotMadeTiles = (execution: TicketExecution, fed: readonly PanelTile[]) =>
  (videoTally(execution)?.videos ?? [])
    .filter((video) => video.state === 'not_made' && !fed.some((tile) => isLeftOut(tile, video)))
    .map((video): PanelTile => ({
      ...PLAIN,
      key: `not-made:${video.index}`,
      what: video.media === 'image' ? 'picture' : 'video',
      media: 'none',
      url: '',
      name: video.name,
      notMade: true,
      reason: videoReasonLine(video, execution) || null,
    }))

/**
 * The Library lists failed items too. They are left out if the chat lists them, since only the chat
 * knows the reason.
 */
export const withoutNotMade = (fed: readonly PanelTile[], notMade: readonly PanelTile[]) =>
  fed.filter(
    ({ item }) => item?.verdict !== 'failed' || notMade.every(({ name }) => name !== item.name),
  )

/**
 * A finished video that the operator skipped counts as not made, but its file is already listed as
 * declined.
 */
const isLeftOut = (
  { status, item }: PanelTile,
  { reasonCode, name, ticketRemoteId }: ExecutionVideo,
) =>
  reasonCode === 'skipped' &&
  status === 'rejected' &&
  item?.name === name &&
  item.ticketId === ticketRemoteId
