import { isDeepStrictEqual } from 'node:util'
import type { Variant } from '@plivan/contract/records/variant.ts'
import type { Change, Store } from '../store/store.ts'
import { isFinal } from '../tickets/life/finishing.ts'
import { creativeOf } from '../tickets/life/renders.ts'
import { musicAt } from '../tickets/music.ts'
import type { Creative, Shop } from '../tickets/shop.ts'
import { originalOf } from '../tickets/starting-point.ts'
import { isInFlight, type TicketFile } from '../tickets/ticket-file.ts'
import { type Work, workOfRun } from '../tickets/work.ts'
import { keyFramesOf } from './key-frames.ts'
import { type ResultOfRun, rowOfResult } from './row-of-result.ts'
import {
  hasFile,
  itemIdOf,
  putItem,
  removeItem,
  type Shape,
  shapeIn,
  type StoredItem,
  type StoredVersion,
  withVersion,
} from './stored-item.ts'

interface Followed {
  file: TicketFile
  /** The chat that a job belongs to, or the ticket itself. */
  chat: TicketFile
  shop: Shop
  at: string
}

interface Row {
  /** Null if the row is to be removed. */
  item: StoredItem | null
  /** When the row was created, and when it last changed. */
  from: string
  at: string
}

/**
 * Updates the Library's rows after a ticket has changed. Must run after every change, because the
 * next one may start a run that clears the results.
 */
export function followResults(store: Store) {
  const rows = new Map<string, Row>()

  function keep(id: string, item: StoredItem | null, at: string) {
    rows.set(id, { item, from: rows.get(id)?.from ?? at, at })
  }

  return {
    follow({ file, chat, shop, at }: Followed) {
      const work = workOfRun(file)
      if (!work) return
      const product = work.product ?? shownProduct(work, shop)?.slug ?? null
      for (const result of file.variants) {
        const id = itemIdOf(result)
        const row = rows.get(id)
        const held = row ? (row.item ?? undefined) : store.get('libraryItems', id)
        const materialOf = (concept: string | null) =>
          creativeOf({ ...result, concept }, work, shop)
        if (result.step === 'keyframes') {
          const material = materialOf(result.concept)
          const frames = keyFramesOf({ file, chat, result, product, material }, held)
          if (frames && !isSame(frames, held)) keep(id, frames, at)
        }
        if (!isFinal(result)) continue
        const versions = versionsOf(result, materialOf, held)
        if (versions.length === 0 && !isInFlight(file)) {
          // The run stopped before it had made any file for this result.
          if (held) keep(id, null, at)
          continue
        }
        const material = materialOf(result.concept)
        const made = { file, chat, result, material, product, versions }
        const item = itemOf(made, held)
        if (!isSame(item, held)) keep(id, item, at)
      }
    },

    store(change: Change) {
      for (const [id, { item, from, at }] of rows) {
        const before = store.get('libraryItems', id)
        if (item) putItem(change, item, before ? at : from)
        else if (before) removeItem(change, before)
      }
    },
  }
}

/**
 * Finds the product that a chat knew only from a photo, if the shop has added the product since. It
 * may have been renamed.
 */
export function shownProduct({ shown }: Work, { products }: Shop) {
  const isShown = ({ name }: { name: string }) => name === shown?.name
  const wasShown = ({ formerNames = [] }: Shop['products'][number]) => formerNames.some(isShown)
  return products.find(isShown) ?? products.find(wasShown)
}

/** Finished files stay in the Library when their ticket is deleted. */
export function detachFromTicket(store: Store, change: Change, { remoteId, variants }: TicketFile) {
  for (const item of store.all('libraryItems')) {
    if (item.ticketId !== remoteId) continue
    const saved = variants.find(({ id }) => id === item.variantId)?.saved
    const kept = item.versions.find(({ version }) => version === saved?.version)
    const madeWith = originalOf(store, item).args
    const alone = { ...item, ticketId: null, chatId: null, madeWith }
    if (item.verdict === 'rendering') {
      // An earlier version may be finished. It stays declined, as if the run had been paused.
      if (hasFile(item)) putItem(change, { ...alone, verdict: 'declined' })
      else removeItem(change, item)
    }
    // The newest version can no longer be approved.
    else if (kept && item.verdict === 'pending')
      putItem(change, { ...withVersion(alone, kept), verdict: 'approved' })
    else putItem(change, alone)
  }
}

/** Ignores the timestamps of the stored row, which a new item does not have. */
const isSame = (item: StoredItem, held: StoredItem | undefined) =>
  held !== undefined && isDeepStrictEqual({ ...held, ...item }, held)

interface Made extends ResultOfRun {
  material: Creative
  versions: StoredVersion[]
}

function itemOf(made: Made, held: StoredItem | undefined): StoredItem {
  const { file, result, material, versions } = made
  const kept = keptVersion(result, versions)
  const still = stillOf(material)
  const item: StoredItem = {
    ...rowOfResult(made, held),
    runName: result.saved?.name ?? result.name,
    type: result.media === 'video' ? 'video' : 'image_ad',
    media: result.media,
    assetKey: result.media,
    version: result.version,
    versions,
    approvedVersion: result.saved?.version ?? null,
    url: still,
    posterUrl: result.media === 'video' ? still : null,
    concept: result.concept,
    verdict: kept ? 'approved' : verdictOf(file, result),
    ...shapeOf(material),
    kind: 'ad',
    caption: result.caption ?? 'none',
    music: result.music ?? 'none',
    script: result.script ?? null,
    followed: result.followed,
    made: result.made,
  }
  // A new version replaces the one that an operator has chosen.
  const isNew = held?.versions.length !== versions.length
  const chosen = versions.find(({ version }) => version === held?.version)
  const used = kept ?? (isNew ? versions.at(-1) : chosen)
  return used ? withVersion(item, used) : item
}

/**
 * Returns the approved version, which stays in use until another one is approved. Returns undefined
 * while a new version awaits its verdict, because the new version is shown then.
 */
const keptVersion = ({ status, saved }: Variant, versions: StoredVersion[]) =>
  status === 'pending' ? undefined : versions.find(({ version }) => version === saved?.version)

/**
 * A result that was still rendering when its run stopped keeps its approved version, if it has one.
 */
const verdictOf = (file: TicketFile, { status, saved }: Variant) =>
  status !== 'rendering' || isInFlight(file) ? status : saved ? 'approved' : 'declined'

const shapeOf = ({ ratio: aspect, width, height, seconds }: Creative): Shape => ({
  aspect,
  width,
  height,
  durationMs: seconds && Math.round(1000 * seconds),
})

const stillOf = ({ frames, poster }: Creative) => frames[0]?.url ?? poster

/** Returns all files that the result has had at this step, oldest first. */
function versionsOf(
  { step, version, concept, url, history, updatedAt, music = 'none' }: Variant,
  materialOf: (concept: string | null) => Creative,
  held: StoredItem | undefined,
) {
  const all = [...history, { step, version, concept, url, at: updatedAt }]
  return all.flatMap((made): StoredVersion[] => {
    if (!made.url || made.step !== step) return []
    const material = materialOf(made.concept)
    const known = held?.versions.find((entry) => entry.version === made.version)
    return [
      {
        version: made.version,
        url: made.url,
        // Keeps the existing still. If the shop's logo has changed, a new still would have to be
        // drawn first.
        thumbnailUrl: known?.thumbnailUrl ?? material.poster,
        ...(known ? shapeIn(known) : shapeOf(material)),
        concept: made.concept,
        script: known?.script ?? material.script,
        music: musicAt(made.url, made.version === version ? music : (known?.music ?? music)),
        // Uses the time of the file, because a verdict updates the time of the result.
        createdAt: known?.createdAt ?? made.at,
        createdBy: null,
        current: false,
      },
    ]
  })
}
