import type { LibraryItem } from '@plivan/contract/records/library.ts'

export const libraryVersionsOf = ({ versions }: LibraryItem) => versions

export const libraryVersionInUse = ({ versions }: LibraryItem) =>
  versions.find(({ current }) => current) ?? null

/** The version on screen: the one that the operator has opened, else the current one. */
export const libraryVersionShown = (item: LibraryItem, watched: number | null) =>
  item.versions.find(({ version }) => version === watched) ?? libraryVersionInUse(item)

/** The number of the current version, or null if the item has only one. */
export const libraryVersionMark = (item: LibraryItem) =>
  item.versions.length > 1 ? (libraryVersionInUse(item)?.version ?? null) : null
