import { IdSchema } from '@plivan/contract/records/shared.ts'

/** Where the organisation and its members keep what they know of the ads beyond Meta. */

/** Groups, lines, publish list and log; see `campaigns-state.ts`. */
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
  // Several keys share one address, with commas between them.
  IdSchema.safeParse(id).success && /^[\w-]+$/.test(id) ? `${start}-${id}` : undefined
