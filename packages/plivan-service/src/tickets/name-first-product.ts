import type { CreateTicketSchema } from '@plivan/contract/records/ticket-create.ts'
import type { z } from 'zod'
import { besidesExample } from '../orders/example-builds.ts'
import { AFTER_ANY_ROUND } from '../orders/job.ts'
import { productsNamed } from '../orders/product-names.ts'
import { ownWordsIn } from '../orders/read-brief.ts'
import { readRequest } from '../orders/read-request.ts'
import { kindOf } from '../products/product-kind.ts'
import { renameProduct } from '../products/rename-product.ts'
import { productId, productsOf } from '../products/stored-product.ts'
import type { Change, Store } from '../store/store.ts'
import { capital } from '../words/naming/name-apart.ts'
import { namesIn } from '../words/naming/names-in.ts'
import { isUnnamed, photographed } from './life/photographed.ts'
import { sinceUnlistedProduct } from './life/since-unlisted-product.ts'
import { productIn } from './life/which-product.ts'
import type { Shop } from './shop.ts'
import { latestRequest, type TicketFile } from './ticket-file.ts'
import type { Work } from './work.ts'

type Order = Pick<
  z.output<typeof CreateTicketSchema>,
  'request' | 'labels' | 'attachmentIds' | 'chatProduct'
>

/**
 * "A video of my honey candle" names what the only photo of the sign-up shows, or the one that was chosen for
 * it. "Our workshop" and "someone lighting a candle" do not.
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
  const words = ownWordsIn(besidesExample(request, labels))
  const { called, ours } = namesIn(words)
  const { namesMedia } = readRequest(words, { products: [], earlier: AFTER_ANY_ROUND })
  if (!ours || !namesMedia || words.includes(product.name)) return
  const thing = (ours.thing ?? ours.name).split(' ').at(-1) ?? ''
  const isSold = kindOf({ name: thing }) !== 'any' || productsNamed(thing, [product]).length > 0
  const name = capital((called ?? ours).name)
  if (isSold) store.commit((change) => renameProduct(store, change, product, { ...product, name }))
}

/**
 * "Call it the Mesa Ring" also renames what the photo of a chat has brought into the shop, and names what the
 * sign-up has brought without a name. What was `made` last is meant, unless the words begin something else.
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
  const heard = sinceUnlistedProduct({ ...file, requests: [...file.requests, next] }, shop)
  const key = photographed(heard)?.key
  const upload = key ? store.get('uploads', key) : undefined
  const products = productsOf(store, file.organizationId)
  const about = heard.photoProducts?.at(-1)?.product
  const product = products.find(({ source, imageUrl, slug, name }) =>
    upload ? source === 'own' && imageUrl === upload.url : slug === about && isUnnamed(name),
  )
  // What a photo has shown joins the shop once its first plan is made.
  const isMeant = made.some((work) => work.product === null || work.product === product?.slug)
  const name = capital(told.name)
  if (!product || !isMeant || products.some((other) => other.name === name)) return
  renameProduct(store, change, product, { ...product, name })
}

/** The answer to “What is it called?” names what the sign-up has brought without a name. */
export function nameAnsweredProduct(store: Store, change: Change, file: TicketFile, shop: Shop) {
  const { name } = latestRequest(file).answers
  const slug = productIn(file, shop)
  const product = slug && store.get('products', productId(file.organizationId, slug))
  if (!product || !isUnnamed(product.name) || typeof name !== 'string') return
  if (shop.products.some((other) => other.name === name)) return
  renameProduct(store, change, product, { ...product, name })
}
