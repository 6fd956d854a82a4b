import type { Connections } from '@plivan/contract/records/connections.ts'
import { useEffect } from 'react'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { onSignOut } from '../../core/sign-out.ts'

const useConnectionsStore = create<Connections | null>(() => null)

let newestRead = 0

/** Reads what the shop is connected to. A failed read keeps what was known. */
export async function loadConnections() {
  const own = ++newestRead
  const answer = await api.connections().catch(() => null)
  if (answer && own === newestRead) useConnectionsStore.setState(answer, true)
}

onSignOut(() => {
  newestRead += 1
  useConnectionsStore.setState(null, true)
})

/**
 * What the shop is connected to; null until it is known. Connections are also made on web pages
 * outside the window, so coming back to it reads them again.
 */
export function useConnections() {
  useEffect(() => {
    const read = () => void loadConnections()
    read()
    addEventListener('focus', read)
    return () => removeEventListener('focus', read)
  }, [])
  return useConnectionsStore()
}
