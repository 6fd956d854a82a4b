import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useEffect, useEffectEvent } from 'react'
import { create } from 'zustand'
import { api } from '../../../core/api/api.ts'
import { onSignOut } from '../../../core/sign-out.ts'
import { subscribeLibraryAssetChanges } from '../../../core/transport/server-news.ts'
import { libraryItemAtVersion } from '../../../library/entry/item-at-version.ts'
import { APPROVED } from '../../../work/constants.ts'
import type { StoredCreative } from '../../state/campaigns-state.ts'

type Media = NonNullable<StoredCreative['media']>

interface ReadMedia extends Media {
  /** When the Library item was last changed. */
  updatedAt?: string
}

/** Returns a URL without its query, because the signature in it can change with each read. */
export const fileOf = (url: string | null | undefined) => url?.replace(/\?.*$/s, '')

/**
 * The query may also contain the version. Two URLs that differ only in the query are therefore the
 * same file only if the item is unchanged.
 */
export const isSameFile = (one: ReadMedia, other: ReadMedia) =>
  one.url === other.url ||
  (one.updatedAt !== undefined &&
    one.updatedAt === other.updatedAt &&
    fileOf(one.url) === fileOf(other.url))

/** The files of creatives as last read, including creatives that have left the list. */
const useMediaStore = create<{ media: ReadonlyMap<string, ReadMedia> }>(() => ({
  media: new Map(),
}))
onSignOut(() => useMediaStore.setState(useMediaStore.getInitialState()))

const mediaOfItem = ({ media: kind, url, posterUrl, version }: LibraryItem): Media => ({
  kind,
  src: kind === 'image' ? url : posterUrl,
  url,
  ...(posterUrl && { posterUrl }),
  version,
})

const hold = (id: string, media: ReadMedia) =>
  useMediaStore.setState(({ media: all }) => ({ media: new Map(all).set(id, media) }))

/** Keeps the file that an operator has just chosen, and replaces any earlier one. */
export const holdMedia = (item: LibraryItem) => hold(item.id, mediaOfItem(item))

/** Returns the file as last read, unless another window has listed a later version since. */
export function knownMedia({ id, media: listed }: StoredCreative): ReadMedia | undefined {
  const held = useMediaStore.getState().media.get(id)
  return (listed?.version ?? 0) > (held?.version ?? 0) ? listed : (held ?? listed)
}

/** Converts a Library item to the form in which the publish list stores it. */
export const creativeOfRender = (item: LibraryItem): StoredCreative => ({
  id: item.id,
  title: item.name,
  art: 'plivan',
  kind: item.media,
  status: 'ready',
  media: mediaOfItem(item),
})

/**
 * Reads which file the Library currently uses. Another version may have been chosen, or the music
 * removed, since the creative was listed. Rejects if no file is known.
 */
export async function loadMedia(creative: StoredCreative): Promise<ReadMedia> {
  const { id } = creative
  const held = knownMedia(creative)
  const media: ReadMedia = await api.library.asset(id).then(
    (item) => ({
      ...(isMeant(item) ? mediaOfItem(item) : mediaBefore(item, held)),
      updatedAt: item.updatedAt,
    }),
    (error: unknown) => {
      // An older version than the listed one may have been chosen since.
      const lastRead = useMediaStore.getState().media.get(id) ?? held
      if (lastRead) return lastRead
      throw error
    },
  )
  hold(id, media)
  return media
}

/**
 * Whether somebody decided to use this version, by approving it or by choosing it over a newer one.
 * The newest version is in use by default, even before it has a verdict.
 */
const isMeant = ({ verdict, version, versions }: LibraryItem) =>
  APPROVED.includes(verdict) || versions.some((made) => made.version > version)

/**
 * Returns the file of the approved version, or of a later one that an operator has listed without
 * an approval.
 */
function mediaBefore(item: LibraryItem, held: Media | undefined): Media {
  const approved = item.versions.find(({ version }) => version === item.approvedVersion)
  // Removing the music changes the URL of a version. Older lists contain only the URL.
  const listed = item.versions.find(
    ({ version, url }) => version === held?.version || url === held?.url,
  )
  const isLater = !approved || (listed && listed.version > approved.version)
  const meant = isLater ? listed : approved
  return meant ? mediaOfItem(libraryItemAtVersion(item, meant)) : (held ?? mediaOfItem(item))
}

/** Returns the file of a creative if this window has loaded it. */
export const useHeldMedia = (creativeId: string) =>
  useMediaStore(({ media }) => media.get(creativeId))

/** Returns the file that will be published, or undefined until it is known. */
export function useMedia(creative: StoredCreative | undefined) {
  const read = useMediaStore(({ media }) => creative && media.get(creative.id))
  const load = useEffectEvent(() => {
    // If this fails, the card shows no picture but is still usable.
    if (creative) void loadMedia(creative).catch(() => {})
  })
  const { id, media: listed } = creative ?? {}
  // Another window may list a later version.
  useEffect(() => {
    load()
    return subscribeLibraryAssetChanges((change) => change.id === id && load())
  }, [id, listed?.version])
  return read ?? creative?.media
}
