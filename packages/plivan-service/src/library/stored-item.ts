import { LIBRARY_ASSET_CHANGED_EVENT } from '@plivan/contract/events.ts'
import {
  type LibraryItem,
  LibraryItemSchema,
  type LibraryVersion,
} from '@plivan/contract/records/library.ts'
import type { JsonObject } from '@plivan/contract/records/shared.ts'
import { refuse } from '../http/refuse.ts'
import type { Call } from '../module.ts'
import type { Change, Store } from '../store/store.ts'
import type { Stored } from '../store/tables.ts'

/**
 * A row of the Library. Rows are stored apart from chats, because a new run empties the results of
 * its chat, and a deleted chat leaves its files in the Library.
 */
export interface StoredItem extends Omit<
  LibraryItem,
  'name' | 'createdAt' | 'updatedAt' | 'versions'
> {
  organizationId: string
  versions: StoredVersion[]
  /**
   * The file that a text version is drawn on. It stays the same when the item that it was taken
   * from changes.
   */
  ground?: TextBackground
  /** The chat, by its `remoteId`. `ticketId` may name one of its jobs instead. */
  chatId: string | null
  /** The name that the run gave it. */
  runName: string
  /** The name that an operator gave it later. */
  givenName: string | null
  /** The product under which an operator filed it. */
  givenProduct?: string
  /** What the plan of its chat made it from, kept here once the chat is deleted. */
  madeWith?: JsonObject
}

export interface TextBackground {
  media: LibraryItem['media']
  url: string
  /** Whether the file fills the frame or is shown whole. */
  fit: 'cover' | 'contain'
}

/** Each version has a shape, a length, words and music of its own. */
export type StoredVersion = LibraryVersion &
  Shape &
  Partial<Pick<LibraryItem, 'concept' | 'script' | 'music'>>
export type Shape = Pick<LibraryItem, 'aspect' | 'width' | 'height' | 'durationMs'>

export const shapeIn = ({ aspect, width, height, durationMs }: Shape): Shape => ({
  aspect,
  width,
  height,
  durationMs,
})

/** The row with one of its versions in use. */
export function withVersion(item: StoredItem, used: StoredVersion): StoredItem {
  const { version, url, thumbnailUrl } = used
  const { concept = item.concept, script = item.script, music = item.music } = used
  return {
    ...item,
    ...shapeIn(used),
    version,
    url,
    concept,
    script,
    music,
    posterUrl: item.posterUrl && thumbnailUrl,
    versions: item.versions.map((entry) => ({ ...entry, current: entry.version === version })),
  }
}

/** A result has its row as soon as the run begins to make it. */
export const itemIdOf = (result: { id: string }) => `asset-${result.id}`

export const nameOf = ({ givenName, runName }: StoredItem) => givenName ?? runName

export const itemAnswer = (item: Stored<'libraryItems'>): LibraryItem =>
  LibraryItemSchema.parse({
    ...item,
    name: nameOf(item),
    // The newest first.
    versions: item.versions.toReversed(),
  })

export const itemsOf = (store: Store, organizationId: string) =>
  store.all('libraryItems').filter((item) => item.organizationId === organizationId)

/** The openings of everything that was made for a product, or with null for the whole shop. */
export const openingsMade = (store: Store, organizationId: string, slug: string | null) =>
  itemsOf(store, organizationId).flatMap(({ product, concept }) =>
    product === (slug ?? '') && concept ? [concept] : [],
  )

/** Finds a row of the organisation. A call that names any other is refused. */
export function expectItem(store: Store, { organization }: Pick<Call, 'organization'>, id: string) {
  const item = store.get('libraryItems', id)
  if (item?.organizationId === organization.id) return item
  return refuse('NOT_FOUND', 'This is not in the Library any more.')
}

/** The length in whole seconds, which the price depends on. */
export const secondsOf = ({ durationMs }: StoredItem) =>
  durationMs ? Math.max(1, Math.round(durationMs / 1000)) : undefined

/** Stores a row and tells the pages to read it again. */
export function putItem(change: Change, item: StoredItem, from?: string) {
  signalChange(change, item)
  return change.put('libraryItems', item, from)
}

export function removeItem(change: Change, item: StoredItem) {
  signalChange(change, item)
  change.remove('libraryItems', item.id)
}

function signalChange(change: Change, { id, organizationId, textVersion }: StoredItem) {
  const textStatus = textVersion?.status ?? null
  change.signal(organizationId, LIBRARY_ASSET_CHANGED_EVENT, { id, textStatus })
}

/**
 * Whether the row's address leads to its own finished file, and not to a still that stands in for
 * it.
 */
export const hasFile = ({ source, kind, textVersion, versions }: StoredItem) =>
  textVersion
    ? textVersion.status === 'ready'
    : source === 'upload' || kind === 'key_frames' || versions.length > 0
