import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useState } from 'react'

/**
 * Identifies a file regardless of the signature in its URL. Two versions may otherwise have the
 * same URL, so `version` and `music` are included.
 */
const fileOf = ({ url, version, music }: LibraryItem) =>
  [url.replace(/\?.*$/s, ''), version, music].join()

/**
 * Keeps the URL of a video while it is on screen. The server may sign the URL differently on each
 * read, which would restart the video. After a failure, `renew` switches to the latest URL.
 */
export function useSteadyFile(item: LibraryItem) {
  const [held, setHeld] = useState(item)
  const isSame = item.media === 'video' && fileOf(held) === fileOf(item)
  if (held.url !== item.url && !isSame) setHeld(item)
  return {
    file: held.url === item.url ? item : { ...item, url: held.url },
    renew: () => setHeld(item),
  }
}
