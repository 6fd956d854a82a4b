import type { Connections } from '@plivan/contract/records/connections.ts'
import type { QueryKey } from '@tanstack/react-query'
import { useEffect } from 'react'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { queryClient } from '../../core/reads/query-client.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'
import { useReadOnReturn } from '../../core/reads/use-read-on-return.ts'

interface ConnectionsState extends ReadState {
  connections: Connections | null
}

/** What the shop is connected to. Pages read it with `useConnections`. */
export const useConnectionsStore = create<ConnectionsState>(() => ({
  ...UNREAD,
  connections: null,
}))

const { load, refresh, change } = createStoreRead(useConnectionsStore, async (signal) => ({
  connections: await api.connections(signal),
}))

const adAccountOf = ({ connections }: ConnectionsState) =>
  connections && `${connections.meta.status} ${connections.meta.adAccountId}`

/** Whether a query is one of Data or Campaigns, whose names begin with "meta-". */
export const isMetaQuery = ({ queryKey: [name] }: { queryKey: QueryKey }) =>
  String(name).startsWith('meta-')

// Data of another ad account, or of none, must not show as that of the current one.
useConnectionsStore.subscribe((state, before) => {
  const [now, former] = [adAccountOf(state), adAccountOf(before)]
  if (now === former || now === null || former === null) return
  void queryClient.resetQueries({ predicate: isMetaQuery })
})

export const loadConnections = load
const readAgain = () => void load({ force: true })

/**
 * Reads the connections again, for example after one was made or ended. Settles after a read that
 * started now.
 */
export function reloadConnections() {
  // Restarts a running request, which may hang or have begun before the change.
  change(() => ({}))
  return refresh()
}

/**
 * What the shop is connected to, and the state of reading it. Connections are also made on web
 * pages outside the window, so returning to it reads them again.
 */
export function useConnectionsRead() {
  useEffect(() => void refresh(), [])
  useReadOnReturn(readAgain)
  return useConnectionsStore()
}

/** What the shop is connected to, or null until it is known. */
export const useConnections = () => useConnectionsRead().connections

/** Without this permission ads can be read, but not made or changed. */
const CHANGE_ADS = 'ads_management'

/** Whether ads cannot be published yet because Meta has not granted the permission. */
export const metaPublishSoon = (missingPermissions?: readonly string[] | null) =>
  missingPermissions?.includes(CHANGE_ADS) ?? false
