import type { PendingEntry, StoredCreative } from '../../state/campaigns-state.ts'
import { uniqueBy } from '../../state/stored-values.ts'
import type { CampaignsChange } from '../../state/write-campaigns.ts'

/** The fields of an ad that the operator can edit before it is published. */
export type RowWords = Partial<Omit<PendingEntry, 'id' | 'adsetId' | 'creativeId'>>

/**
 * Inserts rows at the top of the publish list, or at their former position, together with their
 * creatives. Skips rows that another member has added since.
 */
export const withRows =
  (rows: readonly PendingEntry[], creatives: readonly StoredCreative[], at = 0): CampaignsChange =>
  (state) => ({
    ...state,
    pending: uniqueBy(
      state.pending.toSpliced(at, 0, ...rows.filter((row) => !state.pending.some(isSameAd(row)))),
      ({ id }) => id,
    ),
    creatives: uniqueBy([...creatives, ...state.creatives], ({ id }) => id),
  })

const isSameAd = (row: PendingEntry) => (other: PendingEntry) =>
  other.id !== row.id && other.adsetId === row.adsetId && other.creativeId === row.creativeId

/** Changes only the given fields, so that another member can edit the others at the same time. */
export const withWords =
  (wordsFor: (row: PendingEntry) => RowWords | undefined): CampaignsChange =>
  (state) => ({
    ...state,
    pending: state.pending.map((row) => ({ ...row, ...wordsFor(row) })),
  })

/** Removes rows from the list, and the creatives that no other row uses. */
export const withoutRows =
  (ids: readonly string[]): CampaignsChange =>
  (state) => {
    const pending = state.pending.filter(({ id }) => !ids.includes(id))
    const used = new Set(pending.map(({ creativeId }) => creativeId))
    return { ...state, pending, creatives: state.creatives.filter(({ id }) => used.has(id)) }
  }
