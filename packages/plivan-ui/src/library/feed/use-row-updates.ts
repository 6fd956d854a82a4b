import { useEffect, useEffectEvent } from 'react'
import { subscribeLibraryAssetChanges } from '../../core/transport/server-news.ts'
import { LIBRARY_REFRESH_PROGRESS_MS } from '../library-constants.ts'

/**
 * Calls `refresh` a while after rows have changed for a reason that no chat reports, such as
 * another version put in use in another window. Text versions are left to `useLibraryTextEvents`,
 * which reads them at once.
 */
export function useRowUpdates(refresh: () => void) {
  const latestRefresh = useEffectEvent(refresh)
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined
    const stop = subscribeLibraryAssetChanges(({ textStatus }) => {
      if (textStatus !== null) return
      // A run changes many rows, one after the other.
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
