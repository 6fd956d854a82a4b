import type { LibraryItem } from '@plivan/contract/records/library.ts'

export const libraryVersionsOf = ({ versions }: LibraryItem) => versions

export const libraryVersionInUse = ({ versions }: LibraryItem) =>
  versions.find(({ current }) => current) ?? null

/** The version on screen: the watched one, else the one in use. */
export const libraryVersionShown = (item: LibraryItem, watched: number | null) =>
  item.versions.find(({ version }) => version === watched) ?? libraryVersionInUse(item)

/** The version in use, for an item that has more than one. */
export const libraryVersionMark = (item: LibraryItem) =>
  item.versions.length > 1 ? (libraryVersionInUse(item)?.version ?? null) : null
