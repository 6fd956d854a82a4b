import type { LibraryItem } from '@plivan/contract/records/library.ts'

/** Items with an invalid date come last. */
export const newerFirst = (a: LibraryItem, b: LibraryItem) => madeAt(b) - madeAt(a)

export const madeAt = ({ createdAt }: LibraryItem) => Date.parse(createdAt) || 0
