import { useEffect, useEffectEvent } from 'react'
import { subscribeLibraryAssetChanges } from '../../core/transport/server-news.ts'
import { LIBRARY_REFRESH_PROGRESS_MS } from '../library-constants.ts'

/**
 * Calls `refresh` with a delay after rows have changed for a reason that no chat reports, such as
 * switching to another version in another window. Ignores text versions, which
 * `useLibraryTextEvents` reads immediately.
 */
export function useRowUpdates(refresh: () => void) {
  const latestRefresh = useEffectEvent(refresh)
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined
    const stop = subscribeLibraryAssetChanges(({ textStatus }) => {
      if (textStatus !== null) return
      // A run changes many rows in a short time.
      timer ??= setTimeout(() => {
        timer = undefined
        latestRefresh()
      }, LIBRARY_REFRESH_PROGRESS_MS)
    })
    return () => {
      stop()
      clearTimeout(timer)
    }
  }, [])
}
