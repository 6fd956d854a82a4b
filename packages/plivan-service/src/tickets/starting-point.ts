import type { JsonObject } from '@plivan/contract/records/shared.ts'
import type { CreateTicketSchema } from '@plivan/contract/records/ticket-create.ts'
import type { PhotoProduct } from '@plivan/contract/records/ticket.ts'
import type { z } from 'zod'
import { refuse } from '../http/refuse.ts'
import {
  itemIdOf,
  nameOf,
  secondsOf,
  shapeIn,
  type StoredItem,
  withVersion,
} from '../library/stored-item.ts'
import { nameInAddress } from '../media/public-files.ts'
import { currentResultOf } from '../orders/current-result.ts'
import type { Wishes } from '../orders/order.ts'
import { productId, productsOf } from '../products/stored-product.ts'
import type { Store } from '../store/store.ts'
import type { Stored } from '../store/tables.ts'
import { type Finished, type ResultOrigin, workOfResult } from './life/finished.ts'
import { isFinal } from './life/finishing.ts'
import { isRepeatOf } from './life/wanted-ads.ts'
import type { Shown } from './meant/namings.ts'
import { namesPlace } from './meant/read-result-note.ts'
import { resultsMeant } from './meant/results-meant.ts'
import { musicAt } from './music.ts'
import { freshPlan, planAt, planOfRun, type TicketFile } from './ticket-file.ts'
import { stepsThatMake, workOfPlan } from './work.ts'

type Asked = Pick<z.output<typeof CreateTicketSchema>, 'referenceAssetId' | 'recreate'>

const OWN_FILM =
  'I can only change videos that were made here. The editor cuts yours if it is upright, 9:16.'
const NOT_FOLLOWED =
  'I can only follow videos that I made. This one was imported, or made from a picture.'

/** The initial fields of a chat that changes a Library item, or remakes it for another product. */
export function startingPoint(
  store: Store,
  organizationId: string,
  at: string,
  { referenceAssetId, recreate }: Asked,
): Partial<TicketFile> {
  if (!referenceAssetId) return {}
  const item = store.get('libraryItems', referenceAssetId)
  if (item?.organizationId !== organizationId) {
    return refuse('NOT_FOUND', 'This is not in the Library any more.')
  }
  const { media, source } = sourceOf(store, item)
  if (media === 'video' ? source === 'upload' : recreate) {
    refuse('CONFLICT', recreate ? NOT_FOLLOWED : OWN_FILM)
  }
  const named = recreate ?? productOf(store, item)
  const about: PhotoProduct | null = named && {
    key: null,
    number: null,
    product: named.product,
    productName: named.productName,
    at,
  }
  return {
    referenceAsset: {
      assetId: referenceAssetId,
      name: nameOf(item),
      media,
      url: item.url,
      posterUrl: item.posterUrl,
      recreate: recreate !== undefined,
    },
    photoProducts: about ? [about] : [],
  }
}

/**
 * The number and length of the ordered results, which determine the price, and what the item was
 * made from.
 */
export function orderOf(store: Store, { referenceAssetId, recreate }: Asked): JsonObject {
  const item = store.get('libraryItems', referenceAssetId ?? '')
  return { ...(item && changeOf(store, item)), ...(recreate && { count: recreate.count }) }
}

/** What a change needs to know about an item, in its current version or in another one. */
export function changeOf(
  store: Store,
  item: Stored<'libraryItems'>,
  number = item.version,
): JsonObject {
  const version = item.versions.find((entry) => entry.version === number)
  const changed = withoutEdits(store, version ? { ...item, ...withVersion(item, version) } : item)
  const imported = importedIn(store, item)
  const seconds = secondsOf(changed)
  return {
    ...(seconds && { seconds }),
    present: presentItem(store, changed),
    ...(version && { madeAt: version.createdAt }),
    // Only the address of the film below the text shows whether the music was removed.
    ...(musicAt(changed.ground?.url ?? changed.url, 'on') === 'removed' && { isMuted: true }),
    ...(changed.textVersion && { hadText: true }),
    original: originalOf(store, changed),
    ...(imported && { imported: nameInAddress(imported.url) }),
  }
}

/** The item that text was added to, or the item itself. */
const sourceOf = (store: Store, item: StoredItem) =>
  store.get('libraryItems', item.textVersion?.from ?? '') ?? item

/**
 * An item with the length, shape and music that it had before the editor. A change starts from
 * there, even if the editor has cut a video to a few seconds or made it from a picture.
 */
export function withoutEdits<Item extends StoredItem>(store: Store, item: Item): Item {
  const source = sourceOf(store, item)
  const edited = source.versions.find(({ version }) => version === item.textVersion?.fromVersion)
  const { music = 'none' } = edited ?? source
  return {
    ...item,
    media: source.media,
    ...shapeIn(edited ?? source),
    ...(item.ground && { music: musicAt(item.ground.url, music) }),
  }
}

/** The imported item, even if text was added to it since. Undefined if the item was made here. */
function importedIn(store: Store, item: StoredItem) {
  const source = sourceOf(store, item)
  return source.source === 'upload' ? source : undefined
}

type Item = Stored<'libraryItems'>

/** The latest results of a chat and its jobs, which the next message may change. */
export function finishedBy(
  store: Store,
  chat: TicketFile,
  jobs: TicketFile[],
  said: string[],
): JsonObject {
  const runs = [chat, ...jobs]
  const results = runs.flatMap(({ variants }) => variants.filter(isFinal))
  const latest = results.flatMap(({ id, name, saved }, nth): Finished[] => {
    const item = saved && store.get('libraryItems', itemIdOf({ id }))
    return item ? [{ ...finishedItem(store, item), name, title: nameOf(item), nth }] : []
  })
  const newest = said.at(-1) ?? ''
  const made = madeIn(store, chat)
  const finished = (items: Item[]) => items.map((item) => finishedItem(store, item))
  const last =
    latest.length > 0
      ? latest
      : finished(ofLastRound(chat, made.filter(isLeftAsItWas(chat, runs, newest))))
  if (last.length === 0) return {}
  // After two rounds with one video each, "the first one" is that of the first round.
  const isOfAnyRound = latest.length === 1 && made.length > 1 && !planOfRun(chat)?.change
  if (isOfAnyRound && namesPlace(newest)) return { finished: finished(made) }
  const there = last.map((each) => ({ ...each, product: workOfResult(each)?.product }))
  const others = new Set([
    ...said.flatMap((text) => earlierResultsNamed(store, chat, there, text)),
    ...resultsToRepeat(chat, made),
  ])
  const isNew = ({ variantId }: Item) => last.every(({ id }) => id !== variantId)
  return { finished: [...last, ...finished([...others].filter(isNew))] }
}

/** The results that the waiting plan repeats in another form. "One more" keeps them in the plan. */
function resultsToRepeat(chat: TicketFile, made: Item[]) {
  const plan = freshPlan(chat)
  const ideas = plan ? workOfPlan(plan).flatMap((work) => work.ideas ?? []) : []
  return made.filter(({ variantId }) => ideas.some((idea) => isRepeatOf(variantId, idea)))
}

/**
 * The results of an earlier round that a message names, if the message does not fit the latest
 * results.
 */
export function earlierResultsNamed(store: Store, chat: TicketFile, last: Shown[], text: string) {
  const products = productsOf(store, chat.organizationId)
  const made = madeIn(store, chat)
  const shown = made.map((item) => ({ ...item, id: item.variantId, name: nameOf(item) }))
  const { named, results } = resultsMeant(text, shown, products)
  const here = resultsMeant(text, last, products).named
  // After a picture of the lamp, "the video" and "the lamp video" mean results of an earlier round.
  if ([...named].every((mark) => here.has(mark))) return []
  // "The first video" may be of any round.
  if (named.has('place'))
    return made.filter(({ media }) => results.some((each) => each.media === media))
  return ofLastRound(
    chat,
    made.filter(({ variantId }) => results.some(({ id }) => id === variantId)),
  )
}

/**
 * If the new version of a result was skipped, the next message means the version before it. Words
 * such as "the first one" may mean any result of its round.
 */
function isLeftAsItWas(chat: TicketFile, runs: TicketFile[], text: string) {
  if (chat.execution.status !== 'done' || !planOfRun(chat)?.change) return () => false
  const isPlace = namesPlace(text)
  const names = runs.flatMap(({ variants }) => variants.map(({ name }) => name))
  return (item: Item) => isPlace || names.includes(nameOf(item))
}

const planOf = (chat: TicketFile, { createdAt }: Item) => planAt(chat, createdAt)?.createdAt ?? ''

/** All approved ads of a chat, oldest first. */
function madeIn(store: Store, chat: TicketFile) {
  // Sorts by plan and job, because a video may be started after the pictures of later jobs.
  const placeOf = (item: Item) => `${planOf(chat, item)} ${item.ticketId}`
  return store
    .all('libraryItems')
    .filter(
      ({ chatId, source, kind, verdict }) =>
        chatId === chat.remoteId && source === 'run' && kind === 'ad' && verdict === 'approved',
    )
    .toSorted((a, b) => placeOf(a).localeCompare(placeOf(b)))
}

const ofLastRound = (chat: TicketFile, items: Item[]) =>
  items.filter((item, _, all) => planOf(chat, item) === planOf(chat, all.at(-1) ?? item))

const finishedItem = (store: Store, item: Item): Finished => ({
  id: item.variantId,
  name: nameOf(item),
  media: item.media,
  concept: item.concept,
  script: item.script,
  told: changeOf(store, item),
})

/** A Library item as it is before a change. */
export const presentItem = (store: Store, item: StoredItem, wishes?: Wishes) =>
  currentResultOf(
    {
      media: item.media,
      url: item.ground?.url ?? item.url,
      ratio: item.aspect,
      width: item.width,
      height: item.height,
      seconds: secondsOf(item),
      hasMusic: item.music && item.music === 'on',
      others: item.versions.flatMap(({ version, current }) => (current ? [] : version)),
      isPriced: Boolean(store.get('products', productId(item.organizationId, item.product))?.price),
    },
    // The words on an imported picture are a part of it.
    { ...(importedIn(store, item) && { lines: [] }), ...wishes },
  )

/**
 * What an item was made from. Its chat may have made other things since, or may have been deleted.
 */
export function originalOf(
  store: Store,
  {
    ticketId,
    createdAt,
    concept,
    script = null,
    textVersion,
    madeWith = {},
  }: Stored<'libraryItems'>,
): ResultOrigin {
  const file = store.all('tickets').find(({ remoteId }) => remoteId === ticketId)
  // Text may have been added much later, so the item without text determines the plan.
  const withoutText = store.get('libraryItems', textVersion?.from ?? '')
  const plan = file && planAt(file, withoutText?.createdAt ?? createdAt)
  const making = plan && stepsThatMake(plan)[0]
  return { concept, script, args: making?.args ?? madeWith }
}

function productOf(store: Store, { organizationId, product }: StoredItem) {
  const found = store.get('products', productId(organizationId, product))
  return found ? { product, productName: found.name } : null
}
