import { plainWords } from '@plivan/contract/plain-words.ts'
import type { JsonObject } from '@plivan/contract/records/shared.ts'
import type { CreateTicketSchema } from '@plivan/contract/records/ticket-create.ts'
import type { PhotoProduct } from '@plivan/contract/records/ticket.ts'
import type { z } from 'zod'
import { refuse } from '../http/refuse.ts'
import {
  itemIdOf,
  nameOf,
  secondsOf,
  type StoredItem,
  withVersion,
} from '../library/stored-item.ts'
import { MEDIA_NAMED } from '../orders/job-marks.ts'
import { presentOf } from '../orders/why-undone.ts'
import { productId } from '../products/stored-product.ts'
import type { Store } from '../store/store.ts'
import type { Stored } from '../store/tables.ts'
import type { Finished, Original } from './life/finished.ts'
import { isFinal } from './life/finishing.ts'
import { musicAt } from './music.ts'
import { planAt, type TicketFile } from './ticket-file.ts'
import { stepsThatMake } from './work.ts'

type Asked = Pick<z.output<typeof CreateTicketSchema>, 'referenceAssetId' | 'recreate'>

/** The first fields of a chat that changes a Library item, or remakes it for another product. */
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
      media: item.media,
      url: item.url,
      posterUrl: item.posterUrl,
      recreate: recreate !== undefined,
    },
    photoProducts: about ? [about] : [],
  }
}

/**
 * How many were ordered and how long each is, from which the pages have worked out the price. A change
 * also needs to know what the item was made from.
 */
export function orderOf(store: Store, { referenceAssetId, recreate }: Asked): JsonObject {
  const item = store.get('libraryItems', referenceAssetId ?? '')
  if (!recreate) return item ? changeOf(store, item) : {}
  return { count: recreate.count, ...(item && lengthOf(item)) }
}

/** What a change must know of an item, or of a version of it that need not be the one in use. */
export function changeOf(
  store: Store,
  item: Stored<'libraryItems'>,
  number = item.version,
): JsonObject {
  const version = item.versions.find((entry) => entry.version === number)
  const changed = version ? { ...item, ...withVersion(item, version) } : item
  const original = originalOf(store, changed)
  return {
    ...lengthOf(changed),
    present: presentItem(changed),
    // The file of a film with text does not tell whether it has music. The one below the text does.
    ...(musicAt(changed.ground?.url ?? changed.url, 'on') === 'removed' && { isMuted: true }),
    ...(changed.textVersion && { hadText: true }),
    ...(original && { original }),
  }
}

function lengthOf(item: StoredItem): JsonObject {
  const seconds = secondsOf(item)
  return seconds ? { seconds } : {}
}

/** What a chat and its jobs have made last, which its next words may change. */
export function finishedBy(store: Store, runs: TicketFile[], words: string): JsonObject {
  const results = runs.flatMap(({ variants }) => variants.filter(isFinal))
  const latest = results.flatMap((result, nth) => {
    const { id, name, media, version, concept, script = null, saved } = result
    if (!saved) return []
    const item = store.get('libraryItems', itemIdOf({ id }))
    const told = item ? changeOf(store, item, version) : {}
    return { id, name, media, concept, script, nth, told } satisfies Finished
  })
  const [chat] = runs
  if (!chat || latest.length === 0) return {}
  return { finished: [...latest, ...madeBefore(store, chat, latest, words)] }
}

/** After a picture, "the video" is the one of an earlier round. */
function madeBefore(store: Store, chat: TicketFile, latest: Finished[], words: string): Finished[] {
  const said = plainWords(words)
  const isMeant = ({ media }: Pick<Finished, 'media'>) => said.search(MEDIA_NAMED[media]) >= 0
  if (latest.some(isMeant)) return []
  const items = store
    .all('libraryItems')
    .filter(
      (item) =>
        item.chatId === chat.remoteId &&
        item.source === 'run' &&
        item.kind === 'ad' &&
        item.verdict === 'approved' &&
        isMeant(item),
    )
    .toSorted((a, b) => a.createdAt.localeCompare(b.createdAt))
  const planOf = (item?: Stored<'libraryItems'>) => item && planAt(chat, item.createdAt)?.id
  const lastPlan = planOf(items.at(-1))
  return items
    .filter((item) => planOf(item) === lastPlan)
    .map((item) => ({
      id: item.variantId,
      name: nameOf(item),
      media: item.media,
      concept: item.concept,
      script: item.script,
      told: changeOf(store, item),
    }))
}

/** An item of the Library before somebody changes it. */
export const presentItem = (item: StoredItem) =>
  presentOf({
    media: item.media,
    ratio: item.aspect,
    seconds: secondsOf(item),
    hasMusic: item.music && item.music === 'on',
  })

/** Its chat may have made other things since. */
function originalOf(
  store: Store,
  { ticketId, createdAt, concept, script = null, textVersion }: Stored<'libraryItems'>,
): Original | undefined {
  const file = store.all('tickets').find(({ remoteId }) => remoteId === ticketId)
  // The text may have been put on it much later.
  const withoutText = store.get('libraryItems', textVersion?.from ?? '')
  const plan = file && planAt(file, withoutText?.createdAt ?? createdAt)
  const making = plan && stepsThatMake(plan)[0]
  return making && { concept, script, args: making.args }
}

function productOf(store: Store, { organizationId, product }: StoredItem) {
  const found = store.get('products', productId(organizationId, product))
  return found ? { product, productName: found.name } : null
}
