import { itemFromUpload } from '../library/item-from-upload.ts'
import { itemsOf, putItem } from '../library/stored-item.ts'
import type { Change, Store } from '../store/store.ts'
import type { Stored } from '../store/tables.ts'
import type { ProductKind } from './product-kind.ts'
import { BLANK_PRODUCT, freeSlug, productId, productsOf } from './stored-product.ts'

interface Shown {
  organizationId: string
  userId: string
  upload: Stored<'uploads'>
  name: string
  isUnnamed?: true
  kind?: ProductKind
}

/**
 * Adds a product from a photo to the shop, and the photo to the Library. Known products are
 * unchanged, and deleted ones do not come back.
 */
export function addProductFromPhoto(
  store: Store,
  change: Change,
  { organizationId, userId, upload, name, ...more }: Shown,
) {
  const products = productsOf(store, organizationId)
  const isKnown = products.some(
    (product) =>
      product.imageUrl === upload.url || product.name.toLowerCase() === name.toLowerCase(),
  )
  // The photo of a deleted product is still in the Library.
  const wasKept = itemsOf(store, organizationId).some(
    ({ variantId, product }) => variantId === upload.id && product !== '',
  )
  if (isKnown || wasKept || !upload.file?.mime.startsWith('image/')) return
  const slug = freeSlug(
    name,
    products.map((product) => product.slug),
  )
  const id = productId(organizationId, slug)
  const imageUrl = upload.url
  change.put('products', {
    ...BLANK_PRODUCT,
    id,
    organizationId,
    slug,
    name,
    source: 'own',
    imageUrl,
    ...more,
  })
  const item = itemFromUpload(upload, { name, product: slug, creative: false }, userId)
  putItem(change, { ...item, id: change.newId('asset') })
}
