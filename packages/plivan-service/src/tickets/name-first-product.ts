import type { CreateTicketSchema } from '@plivan/contract/records/ticket-create.ts'
import type { z } from 'zod'
import { withoutExample } from '../orders/example-builds.ts'
import { AFTER_ANY_ROUND } from '../orders/job.ts'
import { productsNamed } from '../orders/product-names.ts'
import { ownWordsIn } from '../orders/read-brief.ts'
import { readRequest } from '../orders/read-request.ts'
import { kindOf } from '../products/product-kind.ts'
import { renameProduct } from '../products/rename-product.ts'
import { productId, productsOf } from '../products/stored-product.ts'
import type { Change, Store } from '../store/store.ts'
import { namesIn } from '../words/naming/names-in.ts'
import { capital } from '../words/naming/split-off-name.ts'
import { isUnnamed, photographedProduct } from './life/photographed-product.ts'
import { startAtUnlistedProduct } from './life/start-at-unlisted-product.ts'
import { productIn } from './life/which-product.ts'
import type { Shop } from './shop.ts'
import { latestRequest, type TicketFile } from './ticket-file.ts'
import type { Work } from './work.ts'

type Order = Pick<
  z.output<typeof CreateTicketSchema>,
  'request' | 'labels' | 'attachmentIds' | 'chatProduct'
>

/**
 * After an order such as "A video of my honey candle", names the product that the sign-up left
 * without a name. It must be the shop's only product, or the chosen one. "Our workshop" and
 * "someone lighting a candle" name no product.
 */
export function nameFirstProduct(
  store: Store,
  organizationId: string,
  { request, labels, attachmentIds, chatProduct }: Order,
) {
  const [product, another] = productsOf(store, organizationId).filter(
    ({ slug }) => !chatProduct || slug === chatProduct.product,
  )
  if (!product?.isUnnamed || another || attachmentIds.length > 0) return
  const words = ownWordsIn(withoutExample(request, labels))
  const { called, ours } = namesIn(words)
  const { namesMedia } = readRequest(words, { products: [], earlier: AFTER_ANY_ROUND })
  if (!ours || !namesMedia || words.includes(product.name)) return
  const thing = (ours.thing ?? ours.name).split(' ').at(-1) ?? ''
  const isSold = kindOf({ name: thing }) !== 'any' || productsNamed(thing, [product]).length > 0
  const name = capital((called ?? ours).name)
  if (isSold) store.commit((change) => renameProduct(store, change, product, { ...product, name }))
}

/**
 * Renames a product after words such as "Call it the Mesa Ring". Only applies to products from a
 * photo in the chat, and to those that the sign-up left without a name. The words refer to the work
 * that was `made` last, unless they begin something else.
 */
export function nameShownProduct(
  store: Store,
  change: Change,
  { file, text, made, shop }: { file: TicketFile; text: string; made: Work[]; shop: Shop },
) {
  const told = namesIn(text).called
  if (!told) return
  const next = {
    ...latestRequest(file),
    text,
    attachmentIds: [],
    answers: {},
    createdAt: change.at,
  }
  const heard = startAtUnlistedProduct({ ...file, requests: [...file.requests, next] }, shop)
  const key = photographedProduct(heard)?.key
  const upload = key ? store.get('uploads', key) : undefined
  const products = productsOf(store, file.organizationId)
  const about = heard.photoProducts?.at(-1)?.product
  const product = products.find(({ source, imageUrl, slug, name }) =>
    upload ? source === 'own' && imageUrl === upload.url : slug === about && isUnnamed(name),
  )
  // The product on a photo joins the shop after its first plan, so that plan has no slug for it.
  const isMeant = made.some((work) => work.product === null || work.product === product?.slug)
  const name = capital(told.name)
  if (!product || !isMeant || products.some((other) => other.name === name)) return
  renameProduct(store, change, product, { ...product, name })
}

/** Gives a product without a name from the sign-up the answer to “What is it called?”. */
export function nameAnsweredProduct(store: Store, change: Change, file: TicketFile, shop: Shop) {
  const { name } = latestRequest(file).answers
  const slug = productIn(file, shop)
  const product = slug && store.get('products', productId(file.organizationId, slug))
  if (!product || !isUnnamed(product.name) || typeof name !== 'string') return
  if (shop.products.some((other) => other.name === name)) return
  renameProduct(store, change, product, { ...product, name })
}
