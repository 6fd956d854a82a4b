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
import { calledIn } from './life/names-told.ts'
import { capital, isUnnamed, nameIn, photographed } from './life/photographed.ts'
import { productIn } from './life/which-product.ts'
import type { Shop } from './shop.ts'
import { latestRequest, type TicketFile } from './ticket-file.ts'

type Order = Pick<
  z.output<typeof CreateTicketSchema>,
  'request' | 'labels' | 'attachmentIds' | 'chatProduct'
>

const IS_OWN = /\b(?:of|about|for) (?:my|our) /i
/** "My hands making soap" */
const IS_SCENE = / \p{L}+ing /u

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
  const name = nameIn(words)
  const isOrder =
    readRequest(words, { products: [] }).namesMedia ||
    // "An ad" is read as a video there.
    readRequest(words, { products: [], earlier: AFTER_ANY_ROUND }).namesMedia
  if (!name || !isOrder || words.includes(product.name)) return
  if (!IS_OWN.test(words) || IS_SCENE.test(name)) return
  const thing = name.split(' ').at(-1) ?? name
  const isSold = kindOf({ name: thing }) !== 'any' || productsNamed(thing, [product]).length > 0
  if (isSold) store.commit((change) => renameProduct(store, change, product, { ...product, name }))
}

/**
 * "Call it the Mesa Ring" also renames what the photo of a chat has brought into the shop, and names what the
 * sign-up has brought without a name.
 */
export function nameShownProduct(store: Store, change: Change, file: TicketFile, text: string) {
  const told = calledIn(text)
  const key = told && photographed(file)?.key
  const upload = key ? store.get('uploads', key) : undefined
  const products = productsOf(store, file.organizationId)
  const about = file.photoProducts?.at(-1)?.product
  const product = products.find(({ source, imageUrl, slug, name }) =>
    upload ? source === 'own' && imageUrl === upload.url : slug === about && isUnnamed(name),
  )
  const name = capital(told?.name ?? '')
  if (!name || !product || products.some((other) => other.name === name)) return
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
