import type { LibraryItem, LibraryVersion } from '@plivan/contract/records/library.ts'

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
