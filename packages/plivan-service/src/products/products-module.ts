import { setTimeout as delay } from 'node:timers/promises'
import {
  CreateProductSchema,
  type Products,
  ReadProductPageSchema,
  UpdateProductSchema,
} from '@plivan/contract/records/product.ts'
import { DEMO_ACCOUNTS, demoId } from '../accounts/demo-accounts.ts'
import { refuse } from '../http/refuse.ts'
import type { Call, Service, ServiceModule } from '../module.ts'
import { priceTag } from '../tickets/shop.ts'
import { answerAboutMaking } from './answer-about-making.ts'
import { demoProducts } from './demo-products.ts'
import { readingTime, readProductPage } from './read-page.ts'
import { renameProduct } from './rename-product.ts'
import {
  BLANK_PRODUCT,
  freeSlug,
  productAnswer,
  productId,
  productsOf,
  type StoredProduct,
} from './stored-product.ts'

type Changes = Partial<Pick<StoredProduct, 'name'>> & { imageAssetId?: string | null | undefined }

/** Manages each organisation's products, for which the planner offers ads. */
export function createProductsModule({ store, media }: Service): ServiceModule {
  function find({ organization, param }: Call & { param: (name: 'slug') => string }) {
    const product = store.get('products', productId(organization.id, param('slug')))
    return product ?? refuse('NOT_FOUND', 'This product is not there any more.')
  }

  function expectNewName(organizationId: string, name: string, own?: string) {
    const key = name.toLowerCase()
    const isTaken = productsOf(store, organizationId).some(
      (product) => product.slug !== own && product.name.toLowerCase() === key,
    )
    if (isTaken) refuse('DUPLICATE', `There is a ${name} already.`, { field: 'name' })
  }

  /** The product's new picture, taken from a Library item. Null removes the picture. */
  function pictureIn(organizationId: string, { imageAssetId }: Changes) {
    if (!imageAssetId) return imageAssetId === null ? { imageUrl: null } : {}
    const item = store.get('libraryItems', imageAssetId)
    if (item?.organizationId !== organizationId) {
      return refuse('VALIDATION', 'This picture is not in the Library.', { field: 'imageAssetId' })
    }
    return { imageUrl: item.media === 'image' ? item.url : item.posterUrl }
  }

  return {
    name: 'products',
    records: { edition: 1, tables: ['products'] },
    answerQuestion: ({ message }, { organization }) =>
      answerAboutMaking(message, productsOf(store, organization.id)),
    seed(change) {
      for (const { email, organization, begins } of DEMO_ACCOUNTS) {
        if (!organization || begins) continue
        const organizationId = demoId('organization', email)
        for (const product of demoProducts(media)) {
          const id = productId(organizationId, product.slug)
          change.put('products', { id, organizationId, ...product })
        }
      }
    },
    routes: {
      'GET /api/products': ({ organization }): Products => ({
        products: productsOf(store, organization.id).map(productAnswer),
        unsupported: false,
      }),
      'POST /api/products'({ organization, body }) {
        const { name, imageAssetId, ...told } = body(CreateProductSchema)
        const organizationId = organization.id
        expectNewName(organizationId, name)
        const slug = freeSlug(
          name,
          productsOf(store, organizationId).map((product) => product.slug),
        )
        const product: StoredProduct = {
          ...BLANK_PRODUCT,
          ...told,
          ...pictureIn(organizationId, { imageAssetId }),
          id: productId(organizationId, slug),
          organizationId,
          slug,
          name,
          source: 'own',
        }
        return productAnswer(store.commit((change) => change.put('products', product)))
      },
      async 'POST /api/products/read-page'({ body }) {
        const { url } = body(ReadProductPageSchema)
        await delay(readingTime(url))
        return readProductPage(url, media.catalogue)
      },
      'PATCH /api/products/:slug'(call) {
        const product = find(call)
        const { imageAssetId, sizes, ...told } = call.body(UpdateProductSchema)
        if (told.name) expectNewName(product.organizationId, told.name, product.slug)
        const changed = {
          ...product,
          ...told,
          name: told.name ?? product.name,
          ...(sizes !== undefined && { sizes: sizes ?? [] }),
          ...pictureIn(product.organizationId, { imageAssetId }),
        }
        return productAnswer(
          store.commit((change) => {
            const next = withFormerPrice(changed, product, change.at)
            if (next.name === product.name) return change.put('products', next)
            return renameProduct(store, change, product, next)
          }),
        )
      },
      'DELETE /api/products/:slug'(call) {
        const { id } = find(call)
        store.commit((change) => change.remove('products', id))
      },
    },
  }
}

/** Remembers the price before a change, which waiting orders may still name. */
function withFormerPrice(changed: StoredProduct, before: StoredProduct, at: string) {
  const price = priceTag(before.price, before.currency)
  if (price === priceTag(changed.price, changed.currency)) return changed
  return { ...changed, formerPrices: [...(before.formerPrices ?? []), { price, until: at }] }
}
