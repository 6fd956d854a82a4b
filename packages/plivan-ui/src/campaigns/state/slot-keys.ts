import { IdSchema } from '@plivan/contract/records/shared.ts'

/**
 * The slots in which the organisation and its members store data about their ads that Meta does not
 * have.
 */

/** Groups, thresholds, publish list and log; see `campaigns-state.ts`. */
export const CAMPAIGNS_STATE_KEY = 'campaigns'

/** The number of slots for published links, which are filled one after another. */
const PUBLISHED_CHUNKS_MAX = 8
export const publishedKeyOf = (chunk: number) => `campaigns-published-${chunk}`

export const PUBLISHED_KEYS = Array.from({ length: PUBLISHED_CHUNKS_MAX }, (_, at) =>
  publishedKeyOf(at + 1),
)

/** Undefined if the ad set's id cannot be part of a key. Its batches are not stored then. */
export const batchesKeyOf = (adsetId: string) => keyWith('campaigns-batches', adsetId)

export const dismissedKeyOf = (adsetId: string) => keyWith('campaigns-dismissed', adsetId)

const keyWith = (start: string, id: string) =>
  // Several keys can be requested in one URL, separated by commas, so a key must not contain a
  // comma.
  IdSchema.safeParse(id).success && /^[\w-]+$/.test(id) ? `${start}-${id}` : undefined
