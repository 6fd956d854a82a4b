import { useEffect, useState } from 'react'
import { onServerBack } from '../../core/transport/server-news.ts'

/** Which files could not be shown, by their addresses. Once the server is back, they are tried again. */
export function useFailedFiles() {
  const [failed, setFailed] = useState<readonly string[]>([])
  useEffect(() => onServerBack(() => setFailed((before) => (before.length > 0 ? [] : before))), [])
  return {
    hasFailed: (address: string) => failed.includes(address),
    fail: (address: string) => setFailed((before) => [...before, address]),
  }
}
