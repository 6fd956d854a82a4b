import { useEffect, useEffectEvent } from 'react'
import { subscribeLibraryAssetChanges } from '../../core/transport/server-news.ts'
import { LIBRARY_REFRESH_PROGRESS_MS } from '../library-constants.ts'

/**
 * Calls `refresh` some time after rows have changed of which no chat tells, such as by another
 * version that was put in use in another window. What concerns texts is read at once elsewhere.
 */
export function useRowNews(refresh: () => void) {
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
