import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useEffect, useEffectEvent, useRef } from 'react'
import { api } from '../../core/api/api.ts'
import { isNotFound } from '../../core/errors/api-error.ts'
import { LIBRARY_TEXT_POLL_MS } from '../library-constants.ts'

/** Polls the server for text versions that are still being rendered, in case an event is missed. */
export function useLibraryTextPoll(
  items: readonly LibraryItem[],
  onChanged: (row: LibraryItem) => void,
) {
  const take = useEffectEvent(onChanged)
  /** The ids of items that the server no longer has. */
  const gone = useRef(new Set<string>())
  const ids = items
    .filter(({ textVersion }) => textVersion?.status === 'rendering')
    .map(({ id }) => id)
    .join()

  useEffect(() => {
    if (!ids) return
    const life = new AbortController()
    let timer = setTimeout(look, LIBRARY_TEXT_POLL_MS)

    async function look() {
      for (const id of document.hidden ? [] : ids.split(',')) {
        if (gone.current.has(id)) continue
        try {
          const row = await api.library.asset(id, life.signal)
          if (life.signal.aborted) return
          if (row.textVersion?.status !== 'rendering') take(row)
        } catch (error) {
          if (life.signal.aborted) return
          if (isNotFound(error)) gone.current.add(id)
        }
      }
      timer = setTimeout(look, LIBRARY_TEXT_POLL_MS)
    }

    return () => {
      life.abort()
      clearTimeout(timer)
    }
  }, [ids])
}
