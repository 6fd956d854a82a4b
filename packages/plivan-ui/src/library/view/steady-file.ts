import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useState } from 'react'

/** The same whatever signature an address has. Another version may differ in nothing else. */
const fileOf = ({ url, version, music }: LibraryItem) =>
  [url.replace(/\?.*$/s, ''), version, music].join()

/**
 * Keeps the address of a video on screen. A server may sign it anew at each reading, and what somebody
 * watches would begin again. After a failure `renew` takes the newest one.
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
