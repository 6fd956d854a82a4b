import type { Connections } from '@plivan/contract/records/connections.ts'
import { useEffect } from 'react'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'

interface ConnectionsState extends ReadState {
  connections: Connections | null
}

const useConnectionsStore = create<ConnectionsState>(() => ({ ...UNREAD, connections: null }))

const { load, refresh } = createStoreRead(useConnectionsStore, async (signal) => ({
  connections: await api.connections(signal),
}))

/**
 * What the shop is connected to; null until it is known. Connections are also made on web pages
 * outside the window, so coming back to it reads them again.
 */
export function useConnections() {
  useEffect(() => {
    const comeBack = () => void load({ force: true })
    void refresh()
    addEventListener('focus', comeBack)
    return () => removeEventListener('focus', comeBack)
  }, [])
  return useConnectionsStore((state) => state.connections)
}
