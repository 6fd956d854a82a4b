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

/** The shop's connections. Pages read them with `useConnections`. */
export const useConnectionsStore = create<ConnectionsState>(() => ({
  ...UNREAD,
  connections: null,
}))

const { load, refresh, change } = createStoreRead(useConnectionsStore, async (signal) => ({
  connections: await api.connections(signal),
}))

const adAccountOf = ({ connections }: ConnectionsState) =>
  connections && `${connections.meta.status} ${connections.meta.adAccountId}`

/** Whether a query belongs to Data or Campaigns, whose query names begin with "meta-". */
export const isMetaQuery = ({ queryKey: [name] }: { queryKey: QueryKey }) =>
  String(name).startsWith('meta-')

// Data of another ad account must not be shown as that of the current one.
useConnectionsStore.subscribe((state, before) => {
  const [now, former] = [adAccountOf(state), adAccountOf(before)]
  if (now === former || now === null || former === null) return
  void queryClient.resetQueries({ predicate: isMetaQuery })
})

export const loadConnections = load
const readAgain = () => void load({ force: true })

/**
 * Reloads the connections, for example after one was added or removed. Resolves once the new
 * request has finished.
 */
export function reloadConnections() {
  // Restarts a running request, which may hang or predate the change.
  change(() => ({}))
  return refresh()
}

/**
 * The shop's connections and their loading state. Connections can also be changed on web pages, so
 * they are reloaded when the operator returns to the window.
 */
export function useConnectionsRead() {
  useEffect(() => void refresh(), [])
  useReadOnReturn(readAgain)
  return useConnectionsStore()
}

/** The shop's connections, or null while loading. */
export const useConnections = () => useConnectionsRead().connections

/** Without this permission, ads can be read but not created or changed. */
const CHANGE_ADS = 'ads_management'

/** Whether ads cannot be published yet because Meta has not granted the permission. */
export const metaPublishSoon = (missingPermissions?: readonly string[] | null) =>
  missingPermissions?.includes(CHANGE_ADS) ?? false
