import { z } from 'zod'
import { toStored } from '../../core/slots/stored-value.ts'
import { MINUTE } from '../../lib/times.ts'
import {
  uniqueBy,
  fitsSlot,
  flag,
  itemsOf,
  optionalText,
  requiredText,
  text,
} from './stored-values.ts'

const BATCHES_PER_AD_SET_MAX = 10
const PUBLISH_ERROR_MAX = 300
/**
 * An ad that is still being published after this time counts as lost. The time restarts with each
 * finished ad.
 */
const PUBLISH_STALE_MS = 5 * MINUTE

export const BATCHES_FULL_MESSAGE = 'Too many ads are being published at once. Try fewer.'
export const PUBLISH_LOST_MESSAGE =
  'The window closed before Meta answered. Look in the list below.'

const PublishedAdSchema = z.object({
  /** The id of the ad's row on the publish list. */
  id: requiredText,
  creativeId: text(),
  name: text(),
  pageId: optionalText,
  status: z.enum(['publishing', 'done', 'failed']),
  adId: optionalText,
  error: requiredText
    .transform((words) => words.slice(0, PUBLISH_ERROR_MAX))
    .optional()
    .catch(undefined),
  /** Set if the request was never answered, so that the ad may exist at Meta. */
  unsure: flag,
  /** Set if the ad was turned on after it was published. */
  live: flag,
  at: text(),
})

const BatchSchema = z.object({
  id: requiredText,
  adsetId: requiredText,
  campaignId: text(),
  at: text(),
  ads: z.unknown().transform((ads) => itemsOf({ items: ads }, PublishedAdSchema)),
})

export type PublishedAd = z.infer<typeof PublishedAdSchema>
/** The ads published with one click on "Publish all". */
export type PublishBatch = z.infer<typeof BatchSchema>

export function newBatchId(now: number) {
  const signs = crypto.getRandomValues(new Uint8Array(6))
  return `pb-${now.toString(36)}-${Array.from(signs, (sign) => (sign % 36).toString(36)).join('')}`
}

const newestFirst = (batches: readonly PublishBatch[]) =>
  batches.toSorted((a, b) => b.at.localeCompare(a.at))

export const parseBatches = (value: unknown) =>
  eachAdOnce(uniqueBy(itemsOf(value, BatchSchema), ({ id }) => id))

/** Keeps an ad that was published again only in its latest batch, so that it is listed once. */
export function eachAdOnce(batches: readonly PublishBatch[]) {
  const seen = new Set<string>()
  return newestFirst(batches).flatMap((batch) => {
    const ads = batch.ads.filter(({ id, adId }) => {
      const names = [`row ${id}`, ...(adId ? [`ad ${adId}`] : [])]
      if (names.some((name) => seen.has(name))) return false
      for (const name of names) seen.add(name)
      return true
    })
    return ads.length > 0 ? [{ ...batch, ads }] : []
  })
}

/** A change that this window has made but not saved yet. */
export type BatchOp =
  | { kind: 'put'; batch: Omit<PublishBatch, 'ads'>; ad: PublishedAd }
  | { kind: 'remove'; batchId: string; adId: string }

export const applyBatchOps = (stored: readonly PublishBatch[], ops: readonly BatchOp[]) =>
  eachAdOnce(
    ops.reduce(
      (batches, op) =>
        op.kind === 'put' ? withAd(batches, op) : withoutAd(batches, op.batchId, op.adId),
      stored,
    ),
  )

const withoutAd = (batches: readonly PublishBatch[], batchId: string, rowId: string) =>
  batches.map((batch) =>
    batch.id === batchId ? { ...batch, ads: batch.ads.filter(({ id }) => id !== rowId) } : batch,
  )

function withAd(
  batches: readonly PublishBatch[],
  { batch, ad }: BatchOp & { kind: 'put' },
): readonly PublishBatch[] {
  const isAd = (other: PublishedAd) =>
    other.id === ad.id || (ad.adId !== undefined && other.adId === ad.adId)
  const isNewer = ({ id, at }: PublishBatch) => id !== batch.id && at > batch.at
  if (batches.some((other) => isNewer(other) && other.ads.some(({ id }) => id === ad.id))) {
    return batches
  }
  const others = batches.map((other) =>
    other.id === batch.id || isNewer(other)
      ? other
      : { ...other, ads: other.ads.filter((held) => !isAd(held)) },
  )
  if (!others.some(({ id }) => id === batch.id)) return [{ ...batch, ads: [ad] }, ...others]
  return others.map((other) => {
    if (other.id !== batch.id) return other
    const at = other.ads.findIndex(({ id }) => id === ad.id)
    return { ...other, ads: at < 0 ? [...other.ads, ad] : other.ads.with(at, ad) }
  })
}

/**
 * Returns the value to store. If there are too many batches, drops the oldest, but never those in
 * `keep`.
 */
export function serializeBatches(
  batches: readonly PublishBatch[],
  keep: ReadonlySet<string>,
  maxBytes?: number,
) {
  const items = newestFirst(batches)
  while (items.length > BATCHES_PER_AD_SET_MAX || !fitsSlot({ items }, maxBytes)) {
    const oldest = items.findLastIndex(({ id }) => !keep.has(id))
    if (oldest < 0) break
    items.splice(oldest, 1)
  }
  if (!fitsSlot({ items }, maxBytes)) throw new Error(BATCHES_FULL_MESSAGE)
  return toStored({ items })
}

/**
 * Whether a batch has ads that are still being published and do not count as lost. `now` is the
 * server's time.
 */
export const isRunning = (batch: PublishBatch, now: number) =>
  now <= lostAt(batch) && batch.ads.some(({ status }) => status === 'publishing')

/** Whether a row has become an ad or is being published. */
export const isTaken = (batches: readonly PublishBatch[], rowId: string, now: number) =>
  batches.some((batch) =>
    batch.ads.some(
      ({ id, status }) =>
        id === rowId && (status === 'done' || (status === 'publishing' && now <= lostAt(batch))),
    ),
  )

/** Marks ads as failed if the window that was publishing them has closed. */
export const withLostPublishes = (batches: readonly PublishBatch[], now: number) =>
  batches.map((batch) =>
    now > lostAt(batch) ? { ...batch, ads: batch.ads.map(lostIfPublishing) } : batch,
  )

/**
 * Returns the server time after which the unfinished ads of a batch count as lost. Infinite if the
 * batch has no valid time.
 */
export function lostAt({ at, ads }: PublishBatch) {
  const times = [at, ...ads.map((ad) => ad.at)].map(Date.parse).filter(Number.isFinite)
  return times.length > 0 ? Math.max(...times) + PUBLISH_STALE_MS : Number.POSITIVE_INFINITY
}

const lostIfPublishing = (ad: PublishedAd): PublishedAd =>
  ad.status === 'publishing' ? { ...ad, status: 'failed', error: PUBLISH_LOST_MESSAGE } : ad
