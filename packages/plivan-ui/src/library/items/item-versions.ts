import type { LibraryItem, LibraryVersion } from '@plivan/contract/records/library.ts'

export const libraryVersionsOf = ({ versions }: LibraryItem) => versions

export const libraryVersionInUse = ({ versions }: LibraryItem) =>
  versions.find(({ current }) => current) ?? null

/** The version on screen: the watched one, else the one in use. */
export const libraryVersionShown = (item: LibraryItem, watched: number | null) =>
  item.versions.find(({ version }) => version === watched) ?? libraryVersionInUse(item)

/** The item as it looks at one of its versions. */
export const libraryItemAtVersion = (
  item: LibraryItem,
  { version, url, thumbnailUrl }: LibraryVersion,
): LibraryItem => ({
  ...item,
  version,
  url,
  posterUrl: item.media === 'video' ? thumbnailUrl : item.posterUrl,
})

/** The version in use, for an item that has more than one. */
export const libraryVersionMark = (item: LibraryItem) =>
  item.versions.length > 1 ? (libraryVersionInUse(item)?.version ?? null) : null
