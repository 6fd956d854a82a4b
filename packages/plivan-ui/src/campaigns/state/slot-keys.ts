import { IdSchema } from '@plivan/contract/records/shared.ts'

/** The slots in which the organisation and its members store what Meta does not know about the ads. */

/** Groups, thresholds, publish list and log; see `campaigns-state.ts`. */
export const CAMPAIGNS_STATE_KEY = 'campaigns'

/** Published links fill one slot after another. */
const PUBLISHED_CHUNKS_MAX = 8
export const publishedKeyOf = (chunk: number) => `campaigns-published-${chunk}`

export const PUBLISHED_KEYS = Array.from({ length: PUBLISHED_CHUNKS_MAX }, (_, at) =>
  publishedKeyOf(at + 1),
)

/** Undefined for an ad set that cannot name a slot. It has no stored batches. */
export const batchesKeyOf = (adsetId: string) => keyWith('campaigns-batches', adsetId)

export const dismissedKeyOf = (adsetId: string) => keyWith('campaigns-dismissed', adsetId)

const keyWith = (start: string, id: string) =>
  // Several keys can be requested in one address, separated by commas, so no key may contain one.
  IdSchema.safeParse(id).success && /^[\w-]+$/.test(id) ? `${start}-${id}` : undefined
