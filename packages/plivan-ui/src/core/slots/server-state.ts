import type { StateScope } from '@plivan/contract/records/state.ts'
import { useCallback, useEffect, useSyncExternalStore } from 'react'
import { api } from '../api/api.ts'
import { onSignOut } from '../sign-out.ts'
import { onServerBack } from '../transport/server-news.ts'
import { createStateStore } from './state-store.ts'

const store = createStateStore(api)
onSignOut(() => store.reset())
onServerBack(() => void store.readFailed())

/** The page's only store of the values that the server keeps for it. */
export const getStateStore = () => store

/** Changes a value without overwriting other members' changes. */
export const updateState = store.update

/** Returns a value with its status. Loads it on first use. */
export function useStateSlot(scope: StateScope, key: string) {
  const getSlot = useCallback(() => store.slot(scope, key), [scope, key])
  const slot = useSyncExternalStore(store.subscribe, getSlot)
  useEffect(() => {
    if (slot.status === 'idle') void store.load(scope, key)
  }, [slot.status, scope, key])
  return slot
}

export const useStateValue = (scope: StateScope, key: string) => useStateSlot(scope, key).value
