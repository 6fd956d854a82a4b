import { useEffect, useSyncExternalStore } from 'react'
import { derive } from '../../core/adapters/derive.ts'
import { getStateStore } from '../../core/slots/server-state.ts'
import type { StateSlot } from '../../core/slots/state-slot.ts'
import { treeOver } from '../entry/meta-tree.ts'
import { type CampaignsData, campaignsDataOf } from './campaigns-data.ts'
import { parseCampaignsState } from './campaigns-state.ts'
import { useOwnSwitches } from './own-switches.ts'
import { type PublishedLink, publishedLinksOf } from './published-links.ts'
import { CAMPAIGNS_STATE_KEY, PUBLISHED_KEYS } from './slot-keys.ts'

const slots = getStateStore()
const { useStore: useSharedTree } = treeOver()
const KEYS = [CAMPAIGNS_STATE_KEY, ...PUBLISHED_KEYS]

export interface Campaigns {
  /** Null until the account and its groups have been read once. */
  data: CampaignsData | null
  links: readonly PublishedLink[]
}

const campaigns = derive(
  [
    { getState: () => useSharedTree.getState().tree, subscribe: useSharedTree.subscribe },
    ...KEYS.map((key) => ({ getState: () => slots.slot('org', key), subscribe: slots.subscribe })),
    useOwnSwitches,
  ],
  (): Campaigns => {
    const { tree } = useSharedTree.getState()
    const links = publishedLinksOf((key) => slots.slot('org', key).value)
    const arranged = slots.slot('org', CAMPAIGNS_STATE_KEY)
    if (!tree || !hasBeenRead(arranged)) return { data: null, links }
    const state = parseCampaignsState(arranged.value)
    const ownSwitches = useOwnSwitches.getState().keys
    return { data: campaignsDataOf({ tree, state, links, ownSwitches }), links }
  },
)

/** Also while it is read again. Without the groups the campaigns can still be shown. */
const hasBeenRead = ({ status, version, local }: StateSlot) =>
  status === 'ready' || status === 'error' || version !== undefined || local

/** The shop's campaigns, arranged as its members have arranged them. */
export function useCampaigns() {
  useEffect(() => {
    const read = () => void slots.prefetch('org', KEYS, true)
    read()
    addEventListener('focus', read)
    return () => removeEventListener('focus', read)
  }, [])
  return useSyncExternalStore(campaigns.subscribe, campaigns.getSnapshot)
}
