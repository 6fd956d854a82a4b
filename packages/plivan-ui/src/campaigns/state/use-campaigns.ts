import { useEffect, useSyncExternalStore } from 'react'
import { derive } from '../../core/adapters/derive.ts'
import { getStateStore } from '../../core/slots/server-state.ts'
import type { StateSlot } from '../../core/slots/state-slot.ts'
import { onWindowFocus } from '../../lib/window-focus.ts'
import { treeOver } from '../entry/meta-tree.ts'
import type { CampaignsData } from './campaigns-data.ts'
import { type PendingEntry, parseCampaignsState, type StoredCreative } from './campaigns-state.ts'
import { createArranger, keepSame } from './keep-same.ts'
import { useOwnSwitches } from './own-switches.ts'
import { type PublishedLink, publishedLinksOf } from './published-links.ts'
import { CAMPAIGNS_STATE_KEY, PUBLISHED_KEYS } from './slot-keys.ts'
import { useUnsavedChanges, withChanges } from './write-campaigns.ts'

const slots = getStateStore()
const { useStore: useSharedTree } = treeOver()
const KEYS = [CAMPAIGNS_STATE_KEY, ...PUBLISHED_KEYS]

export interface Campaigns {
  /** Null until the account and its groups have been read once. */
  data: CampaignsData | null
  links: readonly PublishedLink[]
  /** What waits to be published, in all ad sets, and the creatives that it shows. */
  pending: readonly PendingEntry[]
  creatives: readonly StoredCreative[]
}

const arrange = createArranger()
let former: Pick<Campaigns, 'pending' | 'creatives'> = { pending: [], creatives: [] }

const campaigns = derive(
  [
    { getState: () => useSharedTree.getState().tree, subscribe: useSharedTree.subscribe },
    ...KEYS.map((key) => ({ getState: () => slots.slot('org', key), subscribe: slots.subscribe })),
    useOwnSwitches,
    useUnsavedChanges,
  ],
  (): Campaigns => {
    const { tree } = useSharedTree.getState()
    const links = publishedLinksOf((key) => slots.slot('org', key).value)
    const arranged = slots.slot('org', CAMPAIGNS_STATE_KEY)
    if (!tree || !hasBeenRead(arranged)) return { data: null, links, pending: [], creatives: [] }
    const { changes } = useUnsavedChanges.getState()
    const state = withChanges(parseCampaignsState(arranged.value), changes)
    const ownSwitches = useOwnSwitches.getState().keys
    former = {
      pending: keepSame(former.pending, state.pending),
      creatives: keepSame(former.creatives, state.creatives),
    }
    return { data: arrange({ tree, state, links, ownSwitches }), links, ...former }
  },
)

/** Also while it is read again. Without the groups the campaigns can still be shown. */
const hasBeenRead = ({ status, version, local }: StateSlot) =>
  status === 'ready' || status === 'error' || version !== undefined || local

/** The same for actions, which act on the newest state. */
export const campaignsNow = () => campaigns.getSnapshot()

/** For actions that begin on other pages. Null when the account cannot be read. */
export async function loadCampaigns() {
  const { data } = campaignsNow()
  if (data) return data
  await Promise.all([treeOver().load(), slots.prefetch('org', KEYS)])
  return campaignsNow().data
}

/** The shop's campaigns, arranged as its members have arranged them. */
export function useCampaigns() {
  useEffect(() => {
    const read = () => void slots.prefetch('org', KEYS, true)
    read()
    return onWindowFocus(read)
  }, [])
  return useSyncExternalStore(campaigns.subscribe, campaigns.getSnapshot)
}
