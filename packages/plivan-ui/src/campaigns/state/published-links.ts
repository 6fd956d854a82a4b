import type { Json, JsonObject } from '@plivan/contract/records/shared.ts'
import { z } from 'zod'
import { isStateObject } from '../../core/slots/state-object.ts'
import { toStored } from '../../core/slots/stored-value.ts'
import { CAMPAIGNS_STATE_KEY, PUBLISHED_KEYS } from './slot-keys.ts'
import { uniqueBy, fitsSlot, itemsOf, requiredText, text } from './stored-values.ts'

/** The maximum number of links in the slot that also stores the groups. */
export const PUBLISHED_MAX = 100

const PublishedLinkSchema = z.object({
  /** The id of the Library item. */
  renderId: requiredText,
  adId: requiredText,
  creativeId: requiredText.nullable().catch(null),
  adsetId: text(),
  campaignId: text(),
  at: text(),
})

/** Links an ad at Meta to its Library item. */
export type PublishedLink = z.infer<typeof PublishedLinkSchema>

export const parsePublished = (list: unknown) =>
  uniqueBy(itemsOf(list, PublishedLinkSchema), ({ adId }) => adId)

/**
 * Returns all links, newest first. Slots are filled one after another, and each is sorted newest
 * first.
 */
export function publishedLinksOf(read: (key: string) => Json) {
  const state = read(CAMPAIGNS_STATE_KEY)
  return uniqueBy(
    [
      ...PUBLISHED_KEYS.toReversed().flatMap((key) => parsePublished(read(key))),
      ...parsePublished(isStateObject(state) ? state.published : null),
    ],
    ({ adId }) => adId,
  )
}

interface FilledChunk {
  /** Undefined if there is nothing to write. */
  value?: JsonObject
  /** The links that did not fit and need another slot, newest first. */
  left: PublishedLink[]
}

/** Adds as many new links to a slot as fit, starting with the oldest. */
export function chunkWithLinks(
  value: unknown,
  fresh: readonly PublishedLink[],
  maxBytes?: number,
): FilledChunk {
  const held = parsePublished(value)
  const known = new Set(held.map(({ adId }) => adId))
  const wanted = fresh.filter(({ adId }) => !known.has(adId))
  for (let left = 0; left < wanted.length; left += 1) {
    const next = { items: [...wanted.slice(left), ...held] }
    if (fitsSlot(next, maxBytes)) return { value: toStored(next), left: wanted.slice(0, left) }
  }
  return { left: wanted }
}
