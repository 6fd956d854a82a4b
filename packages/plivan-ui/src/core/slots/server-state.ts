import type { StateScope } from '@plivan/contract/records/state.ts'
import { useCallback, useEffect, useSyncExternalStore } from 'react'
import { api } from '../api/api.ts'
import { onSignOut } from '../sign-out.ts'
import { createStateStore } from './state-store.ts'

const store = createStateStore(api)
onSignOut(() => store.reset())

/** The page's one store of server-kept values. */
export const getStateStore = () => store

/** A value with its status; reads it when nobody has yet. */
export function useStateSlot(scope: StateScope, key: string) {
  const getSlot = useCallback(() => store.slot(scope, key), [scope, key])
  const slot = useSyncExternalStore(store.subscribe, getSlot)
  useEffect(() => {
    if (slot.status === 'idle') void store.load(scope, key)
  }, [slot.status, scope, key])
  return slot
}

export const useStateValue = (scope: StateScope, key: string) => useStateSlot(scope, key).value
