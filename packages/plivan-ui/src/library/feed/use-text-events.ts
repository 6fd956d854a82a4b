import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useEffect, useEffectEvent, useState } from 'react'
import { api } from '../../core/api/api.ts'
import { subscribeLibraryAssetChanges } from '../../core/transport/server-news.ts'
import { libraryTextVersionOf } from '../items/text-version.ts'
import { LIBRARY_COPY } from '../library-copy.ts'

type OnRow = (row: LibraryItem) => void

/**
 * Reads an item again when the server reports a new status of its text version. If it changes
 * during the read, it is read once more.
 */
export function useLibraryTextEvents(
  items: readonly LibraryItem[],
  onChanged: OnRow,
  onPlaced: OnRow,
) {
  const take = useEffectEvent((row: LibraryItem) => {
    if (items.some(({ id }) => id === row.id)) onChanged(row)
    else if (libraryTextVersionOf(row)) onPlaced(row)
  })

  useEffect(() => {
    const life = new AbortController()
    /** The items that are being read, and whether each has changed since its read began. */
    const reading = new Map<string, boolean>()

    async function read(id: string) {
      do {
        reading.set(id, false)
        // After a failed read, the next change reads the item again.
        const row = await api.library.asset(id, life.signal).catch(() => null)
        if (life.signal.aborted) return
        if (row) take(row)
      } while (reading.get(id))
      reading.delete(id)
    }

    const stop = subscribeLibraryAssetChanges(({ id, textStatus }) => {
      if (textStatus === null) return
      if (reading.has(id)) reading.set(id, true)
      else void read(id)
    })
    return () => {
      stop()
      life.abort()
    }
  }, [])
}

/** The latest message about a text version, for screen readers. */
export function useLibraryTextAnnouncement(items: readonly LibraryItem[]) {
  const [seen, setSeen] = useState({ items, sentence: '' })
  if (seen.items !== items) {
    setSeen({ items, sentence: textNews(seen.items, items) ?? seen.sentence })
  }
  return seen.sentence
}

const { ready, failed, busyAgain } = LIBRARY_COPY.text

/** The message about what changed between two lists, or null. */
function textNews(before: readonly LibraryItem[], now: readonly LibraryItem[]) {
  const known = new Map(before.map((item) => [item.id, item.textVersion?.status]))
  const changed = now.findLast(
    ({ id, textVersion }) => textVersion && known.has(id) && known.get(id) !== textVersion.status,
  )
  if (!changed?.textVersion) return null
  const { status } = changed.textVersion
  return { ready, failed, rendering: busyAgain }[status](changed.name)
}
