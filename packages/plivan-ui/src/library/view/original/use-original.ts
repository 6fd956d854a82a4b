import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useEffect, useState } from 'react'
import { api } from '../../../core/api/api.ts'
import { isPlivanApiError } from '../../../core/errors/api-error.ts'

/** The video from which a text version was made. "gone": it was deleted. */
export type Original =
  | { state: 'loading' | 'gone' | 'failed' }
  | { state: 'ready'; row: LibraryItem }

/** Takes the original from the rows at hand, or else reads it. */
export function useOriginal(from: string | null, items: readonly LibraryItem[]): Original {
  const held = items.find(({ id }) => id === from)
  const wanted = held ? null : from
  const [read, setRead] = useState<{ from: string; original: Original }>()

  useEffect(() => {
    if (wanted === null) return
    const reading = new AbortController()
    const settle = (original: Original) => {
      if (!reading.signal.aborted) setRead({ from: wanted, original })
    }
    api.library.asset(wanted, reading.signal).then(
      (row) => settle({ state: 'ready', row }),
      (error: unknown) =>
        settle({ state: isPlivanApiError(error) && error.status === 404 ? 'gone' : 'failed' }),
    )
    return () => reading.abort()
  }, [wanted])

  if (held) return { state: 'ready', row: held }
  if (from === null) return { state: 'gone' }
  return read?.from === from ? read.original : { state: 'loading' }
}
