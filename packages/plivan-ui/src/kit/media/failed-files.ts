import { useEffect, useState } from 'react'
import { onServerBack } from '../../core/transport/server-news.ts'

/**
 * Remembers the addresses of files that could not be shown. They are retried once the server is
 * reachable again.
 */
export function useFailedFiles() {
  const [failed, setFailed] = useState<readonly string[]>([])
  useEffect(() => onServerBack(() => setFailed((before) => (before.length > 0 ? [] : before))), [])
  return {
    hasFailed: (address: string) => failed.includes(address),
    fail: (address: string) => setFailed((before) => [...before, address]),
  }
}
