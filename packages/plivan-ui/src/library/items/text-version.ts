import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { createContext } from 'react'

export const libraryTextVersionOf = ({ textVersion }: LibraryItem) => textVersion ?? null

/** The state of a text version without a finished file, or null. */
export function libraryTextPending({ verdict, textVersion }: LibraryItem) {
  if (verdict === 'rendering' || !textVersion) return null
  return textVersion.status === 'ready' ? null : textVersion.status
}

/** Gives the rows that the Library's page has read, which include the text versions of its items. */
export const ListedRowsContext = createContext<() => readonly LibraryItem[]>(() => [])

export const libraryTextVersionsOf = (rows: readonly LibraryItem[], id: string) =>
  rows.filter(({ textVersion }) => textVersion?.from === id)
