import type { LibraryItem, LibraryVersion } from '@plivan/contract/records/library.ts'

/** Returns the item with the file of one of its versions. */
export const libraryItemAtVersion = (
  item: LibraryItem,
  { version, url, thumbnailUrl, durationMs }: LibraryVersion,
): LibraryItem => ({
  ...item,
  version,
  url,
  durationMs: durationMs ?? item.durationMs,
  posterUrl: item.media === 'video' ? thumbnailUrl : item.posterUrl,
})
