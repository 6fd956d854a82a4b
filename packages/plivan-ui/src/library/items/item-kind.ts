import type { LibraryItem } from '@plivan/contract/records/library.ts'

/** Older rows have no `kind`, so it is derived from other fields. */
export function libraryKindOf({ kind, frames, source, type }: LibraryItem) {
  if (kind) return kind
  if (frames?.length) return 'key_frames'
  return source === 'upload' && type === 'image' ? 'upload' : 'ad'
}

export const libraryIsAd = (item: LibraryItem) => libraryKindOf(item) === 'ad'
export const libraryIsUpload = (item: LibraryItem) => libraryKindOf(item) === 'upload'

/** The kind of an item that is not an ad, or null for an ad. */
export function libraryExtraKindOf(item: LibraryItem) {
  const kind = libraryKindOf(item)
  return kind === 'ad' ? null : kind
}

/** The key frames of a key frame item in order; empty for any other item. */
export const libraryFramesOf = (item: LibraryItem) =>
  libraryKindOf(item) === 'key_frames'
    ? (item.frames ?? []).toSorted((a, b) => a.index - b.index)
    : []

/** Whether an item is still being made. Unfinished items count as neither new nor seen. */
export const libraryItemUnfinished = ({ verdict, textVersion }: LibraryItem) =>
  verdict === 'rendering' || textVersion?.status === 'rendering'

/** Identifies an item across its versions, which may have different ids. */
export const libraryItemKey = ({ id, variantId, assetKey, textVersion }: LibraryItem) =>
  textVersion || !variantId ? id : `${variantId}/${assetKey}`

export const isLibraryRowOf = (shown: LibraryItem, row: LibraryItem) =>
  shown.id === row.id || libraryItemKey(shown) === libraryItemKey(row)
