import type { MetaAudience } from '@plivan/contract/records/meta-account.ts'
import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'
import { useEffect } from 'react'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'
import { useTree } from './meta-tree.ts'

interface AudiencesState extends ReadState {
  audiences: readonly MetaAudience[]
  /** The account has more than the server lists. */
  truncated: boolean
}

/** The audiences that the ad account has at Meta. */
export const useAudiencesStore = create<AudiencesState>(() => ({
  ...UNREAD,
  audiences: [],
  truncated: false,
}))
const { load, refresh } = createStoreRead(useAudiencesStore, () => api.meta.audiences())

/** Reads the audiences once. `force` reads them again, for example after new ones were made. */
export const loadAudiences = load

/** The audiences that an ad set can be given, such as earlier buyers. */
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

/** The audience whose purchases cost least so far, or undefined when none has bought. */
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
