import type { PendingEntry, StoredCreative } from '../../state/campaigns-state.ts'
import { firstOfEach } from '../../state/stored-values.ts'
import type { CampaignsChange } from '../../state/write-campaigns.ts'

/** What the operator writes about an ad before it is published. */
export type RowWords = Partial<Omit<PendingEntry, 'id' | 'adsetId' | 'creativeId'>>

/** Puts rows in front of the publish list, with the creatives that they show. */
export const withRows =
  (rows: readonly PendingEntry[], creatives: readonly StoredCreative[]): CampaignsChange =>
  (state) => ({
    ...state,
    pending: firstOfEach([...rows, ...state.pending], ({ id }) => id),
    creatives: firstOfEach([...creatives, ...state.creatives], ({ id }) => id),
  })

/** Changes only the named words, so that another member may write the others at the same time. */
export const withWords =
  (words: ReadonlyMap<string, RowWords>): CampaignsChange =>
  (state) => ({
    ...state,
    pending: state.pending.map((row) => ({ ...row, ...words.get(row.id) })),
  })

/** Takes rows off the list, and the creatives that no other row shows. */
export const withoutRows =
  (ids: readonly string[]): CampaignsChange =>
  (state) => {
    const pending = state.pending.filter(({ id }) => !ids.includes(id))
    const used = new Set(pending.map(({ creativeId }) => creativeId))
    return { ...state, pending, creatives: state.creatives.filter(({ id }) => used.has(id)) }
  }
