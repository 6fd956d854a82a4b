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
 * A row of the Library. Rows are stored separately from chats, because a new run clears the results
 * of its chat, and the files of a deleted chat stay in the Library.
 */
export interface StoredItem extends Omit<
  LibraryItem,
  'name' | 'createdAt' | 'updatedAt' | 'versions'
> {
  organizationId: string
  versions: StoredVersion[]
  /** The file that a text version is drawn on. Later changes to the source do not affect it. */
  ground?: TextBackground
  /** The `remoteId` of the chat. `ticketId` may name one of its jobs instead. */
  chatId: string | null
  /** The name that the run has assigned. */
  runName: string
  /** The name that an operator has assigned later. */
  givenName: string | null
  /** The product that an operator has assigned. */
  givenProduct?: string
  /** The arguments of the plan that made the result, stored here when its chat is deleted. */
  madeWith?: JsonObject
}

export interface TextBackground {
  media: LibraryItem['media']
  url: string
  /** Whether the file fills the frame or is shown whole. */
  fit: 'cover' | 'contain'
}

/** Each version has its own shape, length, words and music. */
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

/** Returns the row with the given version in use. */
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

/** Returns the id of a result's row, which exists as soon as the run starts on the result. */
export const itemIdOf = (result: { id: string }) => `asset-${result.id}`

export const nameOf = ({ givenName, runName }: StoredItem) => givenName ?? runName

export const itemAnswer = (item: Stored<'libraryItems'>): LibraryItem =>
  LibraryItemSchema.parse({
    ...item,
    name: nameOf(item),
    // Newest first.
    versions: item.versions.toReversed(),
  })

export const itemsOf = (store: Store, organizationId: string) =>
  store.all('libraryItems').filter((item) => item.organizationId === organizationId)

/**
 * Returns the openings of everything that was made for a product, or for the whole shop if the slug
 * is null.
 */
export const openingsMade = (store: Store, organizationId: string, slug: string | null) =>
  itemsOf(store, organizationId).flatMap(({ product, concept }) =>
    product === (slug ?? '') && concept ? [concept] : [],
  )

/**
 * Whether the Library has a film or picture with this still, in any version. Key frames count only if
 * they were left out, because their film may never have been made.
 */
export const hasStill = (store: Store, organizationId: string, still: string) =>
  itemsOf(store, organizationId).some(
    ({ url, verdict, versions }) =>
      (url === still && verdict === 'skipped') ||
      versions.some(({ thumbnailUrl }) => thumbnailUrl === still),
  )

/** Returns a row of the organisation. Refuses the call if there is none with this id. */
export function expectItem(store: Store, { organization }: Pick<Call, 'organization'>, id: string) {
  const item = store.get('libraryItems', id)
  if (item?.organizationId === organization.id) return item
  return refuse('NOT_FOUND', 'This is not in the Library any more.')
}

/** Returns the length in whole seconds, which the price depends on. */
export const secondsOf = ({ durationMs }: StoredItem) =>
  durationMs ? Math.max(1, Math.round(durationMs / 1000)) : undefined

/** Stores a row and notifies the pages of the change. */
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

/** Whether the row's address is that of its own finished file, not of a placeholder still. */
export const hasFile = ({ source, kind, textVersion, versions }: StoredItem) =>
  textVersion
    ? textVersion.status === 'ready'
    : source === 'upload' || kind === 'key_frames' || versions.length > 0
