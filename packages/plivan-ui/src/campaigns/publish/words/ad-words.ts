import type { AdWordsAnswer } from '@plivan/contract/records/ad-words.ts'
import { create } from 'zustand'
import { useProductsStore } from '../../../brands/entry/products-store.ts'
import { api } from '../../../core/api/api.ts'
import { onSignOut } from '../../../core/sign-out.ts'
import { loadAdCopy } from '../../checks/ad-copy-config.ts'
import { heldTree } from '../../entry/meta-tree.ts'
import { bestLiveAd, linkCandidates } from '../../rows/publish-words.ts'
import { placesWords, wholeAudienceWords } from '../../rows/words.ts'
import { campaignsNow } from '../../state/campaigns-now.ts'
import type { PendingEntry } from '../../state/campaigns-state.ts'
import { recordChange } from '../../state/write-campaigns.ts'
import { withWords } from '../list/list-changes.ts'
import { pendingNow, pendingOf } from '../list/publish-list.ts'
import { saveTypedWords } from '../list/typed-words.ts'
import {
  filledRow,
  isWriting,
  freshRowWords,
  withAnswer,
  withMoreWords,
  AD_COPY_FIELDS,
  type WordField,
  type WordsState,
} from './row-words.ts'
import {
  adWordsExclude,
  moreWordsExclude,
  adWordsBody,
  type WordsSubject,
} from './words-request.ts'

/** The maximum number of rows whose ad copy is written at the same time. */
const AT_ONCE = 3

interface Writings {
  /** By row id. */
  writings: ReadonlyMap<string, WordsState>
}

/** The service's progress with the ad copy of the rows that this window has added. */
export const useWritings = create<Writings>(() => ({ writings: new Map() }))
const writingOf = (rowId: string) => useWritings.getState().writings.get(rowId)

let queue: PendingEntry[] = []
let running = 0
/** Replaced at sign-out, so that late answers do not change the next user's data. */
let life = {}

onSignOut(() => {
  useWritings.setState(useWritings.getInitialState())
  queue = []
  running = 0
  life = {}
})

function setWriting(rowId: string, writing: WordsState | undefined) {
  useWritings.setState(({ writings }) => {
    const next = new Map(writings)
    if (writing) next.set(rowId, writing)
    else next.delete(rowId)
    return { writings: next }
  })
}

/** Requests ad copy for new rows. If `fill` is false, the copy is only suggested and not filled in. */
export function askWords(rows: readonly PendingEntry[], fill = true) {
  for (const row of rows) setWriting(row.id, freshRowWords(row, fill))
  queue.push(...rows)
  writeNext()
}

/**
 * Requests ad copy for one row without waiting for its turn. Resolves when the row has the copy, or
 * when the request has failed.
 */
export async function writeNow(row: PendingEntry) {
  setWriting(row.id, freshRowWords(row, true))
  await writeWords(row)
}

function writeNext() {
  while (running < AT_ONCE) {
    const row = queue.shift()
    if (!row) return
    void writeWords(row)
  }
}

async function writeWords({ id, adsetId }: PendingEntry) {
  const own = life
  running += 1
  const row = rowNow(adsetId, id)
  const writing = writingOf(id)
  if (row && writing) {
    setWriting(id, { ...writing, status: 'loading' })
    const answer = await ask(row, () => adWordsExclude(row, othersOf(row))).catch(() => null)
    if (own !== life) return
    takeAnswer(row, answer)
  }
  running -= 1
  writeNext()
}

function takeAnswer({ id, adsetId }: PendingEntry, answer: AdWordsAnswer | null) {
  const row = rowNow(adsetId, id)
  const writing = writingOf(id)
  // The row may have been removed, or published without the new copy.
  if (!row || !writing) return
  if (!answer) return setWriting(id, { ...writing, status: 'failed' })
  const others = [...othersOf(row), ...adNamesBeside(row)]
  const wordsFor = (held: PendingEntry) => filledRow(held, writing, answer, others)
  setWriting(id, withAnswer(writing, answer))
  if (Object.keys(wordsFor(row)).length === 0) return
  void saveTypedWords()
  // A colleague may have changed the row since this window read the list.
  void recordChange(withWords((held) => (held.id === id ? wordsFor(held) : undefined)))
}

/** Requests more lines for one field of a row, different from all that were shown before. */
export async function newSuggestions(rowId: string, field: WordField) {
  const own = life
  const row = pendingNow().find(({ id }) => id === rowId)
  if (!row) return undefined
  const writing = writingOf(rowId)
  if (!writing) return askWords([row], false)
  if (isWriting(writing) || writing.more) return undefined
  setWriting(row.id, { ...writing, more: field, moreFailed: null })
  const { data } = campaignsNow()
  const adSet = data?.adSets.find(({ id }) => id === row.adsetId)
  const live = data && adSet && bestLiveAd(data, adSet)
  const seen = live ? [live.headline, live.text] : []
  const answer = await ask(row, () =>
    moreWordsExclude(row, writing, field, seen, othersOf(row)),
  ).catch(() => null)
  const now = writingOf(row.id)
  if (own !== life || !now) return undefined
  return setWriting(
    row.id,
    answer ? withMoreWords(now, field, answer) : { ...now, more: null, moreFailed: field },
  )
}

/** Marks a field as typed by the operator, so that the service does not overwrite it. */
export function claimField(rowId: string, typed: string) {
  const writing = writingOf(rowId)
  const field = AD_COPY_FIELDS.find((one) => one === typed)
  if (!field || !writing || !isWriting(writing) || writing.typed.includes(field)) return
  setWriting(rowId, { ...writing, typed: [...writing.typed, field] })
}

/** Discards the ad copy that is still being written for a row, because it would arrive too late. */
export const dropWords = (rowId: string) => setWriting(rowId, undefined)

const rowNow = (adSetId: string, rowId: string) => pendingOf(adSetId).find(({ id }) => id === rowId)

const othersOf = ({ id, adsetId }: PendingEntry) =>
  pendingOf(adsetId).filter((other) => other.id !== id)

/**
 * Returns the names already in use. Two ads with the same name could not be told apart when one of
 * them is turned on. Only the ads of one video may share a name, each in its own ad set.
 */
const adNamesBeside = ({ id, adsetId, creativeId }: PendingEntry) =>
  [...(campaignsNow().data?.ads ?? []), ...pendingNow()].flatMap((ad) =>
    ad.id !== id && (ad.adsetId === adsetId || ad.creativeId !== creativeId)
      ? [{ name: ad.name }]
      : [],
  )

async function ask(row: PendingEntry, exclude: () => readonly string[]) {
  const { brands } = await loadAdCopy()
  const variants = brands.some(({ pageIds }) => pageIds.length > 0)
  return api.creative.adWords(adWordsBody(row, { ...subjectOf(row), variants }, exclude()))
}

function subjectOf({ adsetId, creativeId, link }: PendingEntry): Omit<WordsSubject, 'variants'> {
  const { data, creatives } = campaignsNow()
  const adSet = data?.adSets.find(({ id }) => id === adsetId)
  if (!data || !adSet) return {}
  const campaign = data.campaigns.find(({ id }) => id === adSet.campaignId)
  const product = data.groups.find(({ id }) => id === campaign?.groupId)?.productId
  return {
    title: creatives.find(({ id }) => id === creativeId)?.title,
    product,
    productName: product && productNameOf(product),
    productPage: link.trim() || linkCandidates(data, adSet)[0],
    placement: placesWords(adSet.targeting),
    audience: wholeAudienceWords(adSet.targeting),
    timeZone: heldTree()?.timeZone,
  }
}

const productNameOf = (slug: string) =>
  useProductsStore.getState().real.find((product) => product.slug === slug)?.name
