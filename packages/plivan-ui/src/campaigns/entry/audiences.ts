import type { MetaAudience } from '@plivan/contract/records/meta-account.ts'
import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'
import { useEffect } from 'react'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'
import { useTree } from './meta-tree.ts'

interface AudiencesState extends ReadState {
  audiences: readonly MetaAudience[]
  /** True if the account has more audiences than the server lists. */
  truncated: boolean
}

/** The ad account's audiences at Meta. */
export const useAudiencesStore = create<AudiencesState>(() => ({
  ...UNREAD,
  audiences: [],
  truncated: false,
}))
const { load, refresh } = createStoreRead(useAudiencesStore, () => api.meta.audiences())

/** Reads the audiences once. `force` reads them again, for example after new ones were created. */
export const loadAudiences = load

/** Returns the audiences that can be used for an ad set, such as earlier buyers. */
export function useMetaAudiences() {
  const { tree } = useTree()
  const { audiences, ...read } = useAudiencesStore()
  useEffect(() => void refresh(), [])
  const usable = audiences.filter((audience) => audience.usable)
  return {
    ...read,
    usable,
    best: tree ? bestAudienceOf(usable, tree) : undefined,
    reload: () => load({ force: true }),
  }
}

/**
 * Returns the audience with the lowest cost per purchase, or undefined if none has bought anything.
 */
export function bestAudienceOf(
  audiences: readonly Pick<MetaAudience, 'id' | 'name'>[],
  { adsets }: Pick<MetaTree, 'adsets'>,
) {
  const measured = audiences.flatMap(({ id, name }) => {
    const theirs = adsets.filter(
      (adSet) => adSet.name === name || adSet.targeting.customAudiences.includes(name),
    )
    const spend = theirs.reduce((sum, { metrics }) => sum + metrics.spend, 0)
    const orders = theirs.reduce((sum, { metrics }) => sum + metrics.purchases, 0)
    return spend > 0 && orders > 0 ? [{ id, orders, cpo: spend / orders }] : []
  })
  return measured.toSorted((a, b) => a.cpo - b.cpo)[0]
}
