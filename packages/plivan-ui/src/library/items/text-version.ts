import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { createContext } from 'react'

export const libraryTextVersionOf = ({ textVersion }: LibraryItem) => textVersion ?? null

/** The status of a text version that has no finished file, or null. */
export function libraryTextPending({ verdict, textVersion }: LibraryItem) {
  if (verdict === 'rendering' || !textVersion) return null
  return textVersion.status === 'ready' ? null : textVersion.status
}

/** Provides the rows that the Library page has loaded, including the text versions of its items. */
export const ListedRowsContext = createContext<() => readonly LibraryItem[]>(() => [])

export const libraryTextVersionsOf = (rows: readonly LibraryItem[], id: string) =>
  rows.filter(({ textVersion }) => textVersion?.from === id)
