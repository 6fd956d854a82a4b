import { medianPrice } from '@plivan/contract/order-worth.ts'
import { shallow } from 'zustand/shallow'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import { derive } from '../../core/adapters/derive.ts'
import { createQuerySource } from '../../core/reads/query-client.ts'
import { getStateStore } from '../../core/slots/server-state.ts'
import { wasRead } from '../../core/slots/state-slot.ts'
import { heldTree, loadTree, LONG_RANGE, quietTree, treeFor } from '../entry/meta-tree.ts'
import type { CampaignsData } from './campaigns-data.ts'
import { type PendingEntry, parseCampaignsState, type StoredCreative } from './campaigns-state.ts'
import { earlyAdsNow } from './early-ads.ts'
import { useOwnSwitches } from './own-switches.ts'
import { type PublishedLink, publishedLinksOf } from './published-links.ts'
import { createArranger, reuseRecords } from './reuse-records.ts'
import { CAMPAIGNS_STATE_KEY, PUBLISHED_KEYS } from './slot-keys.ts'
import { uniqueBy } from './stored-values.ts'
import { useUnsavedChanges, withChanges } from './write-campaigns.ts'
import { useUnsavedLinks } from './write-links.ts'

const slots = getStateStore()
const CAMPAIGNS_READ_KEYS = [CAMPAIGNS_STATE_KEY, ...PUBLISHED_KEYS]

export interface Campaigns {
  /** Null until the account and its groups have been read once. */
  data: CampaignsData | null
  /** Links each published ad to its Library item. */
  published: readonly PublishedLink[]
  /** The publish lists of all ad sets, and the creatives on them. */
  pending: readonly PendingEntry[]
  creatives: readonly StoredCreative[]
}

const idOf = ({ id }: { id: string }) => id
const adIdOf = ({ adId }: PublishedLink) => adId

const arrange = createArranger()
const UNREAD: Campaigns = { data: null, published: [], pending: [], creatives: [] }
let former = UNREAD

/** Returns the former object if nothing has changed, so that pages do not rerender. */
function keep(now: Campaigns) {
  if (!shallow(former, now)) former = now
  return former
}

export const campaignsSource = derive(
  [
    { ...createQuerySource(treeFor()), getState: () => heldTree() },
    ...[LONG_RANGE, 'today'].map((range) => ({
      ...createQuerySource(quietTree(range)),
      getState: () => heldTree(range),
    })),
    ...CAMPAIGNS_READ_KEYS.map((key) => ({
      getState: () => slots.slot('org', key),
      subscribe: slots.subscribe,
    })),
    useOwnSwitches,
    useUnsavedChanges,
    useUnsavedLinks,
    useProductsStore,
  ],
  (): Campaigns => {
    const tree = heldTree()
    const stored = publishedLinksOf((key) => slots.slot('org', key).value)
    const links = uniqueBy([...useUnsavedLinks.getState().links, ...stored], adIdOf)
    const published = reuseRecords(former.published, links, adIdOf)
    const arranged = slots.slot('org', CAMPAIGNS_STATE_KEY)
    // `wasRead` is also true after a failure: the campaigns can be shown without the groups.
    if (!tree || !wasRead(arranged)) {
      return keep({ ...UNREAD, published })
    }
    const { changes } = useUnsavedChanges.getState()
    const state = withChanges(parseCampaignsState(arranged.value), changes)
    const ownSwitches = useOwnSwitches.getState().keys
    const price = medianPrice(useProductsStore.getState().real)
    const earlyAds = earlyAdsNow(state.groups)
    return keep({
      data: arrange({ tree, state, links: published, ownSwitches, price, earlyAds }),
      published,
      pending: reuseRecords(former.pending, state.pending, idOf),
      creatives: reuseRecords(former.creatives, state.creatives, idOf),
    })
  },
)

/** Returns the current state, for code outside of components. */
export const campaignsNow = () => campaignsSource.getSnapshot()

/**
 * Reads the members' groups and publish list, and refreshes the account's figures if they are
 * outdated.
 */
export const readCampaigns = () =>
  Promise.all([loadTree(), slots.prefetch('org', CAMPAIGNS_READ_KEYS, true)])

/**
 * Returns the campaigns, and reads them first if no page has done so. Null if the account cannot be
 * read.
 */
export async function loadCampaigns() {
  const { data } = campaignsNow()
  if (!data) await readCampaigns()
  return data ?? campaignsNow().data
}
