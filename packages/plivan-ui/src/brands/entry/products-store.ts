import type { Product, UpdateProduct } from '@plivan/contract/records/product.ts'
import { create } from 'zustand'
import { moveAdLinks, moveGroupLinks } from '../../campaigns/entry/group-links.ts'
import { isSamePlace } from '../../campaigns/entry/same-page.ts'
import { api } from '../../core/api/api.ts'
import { isNotFound } from '../../core/errors/api-error.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'
import { type CreativeProduct, toCreativeProduct } from './creative-product.ts'
import { currentSlug, type MovedProducts, movedProducts } from './moved-products.ts'
import { createProductBody, type NewProduct } from './new-product.ts'

interface ProductsState extends ReadState {
  /** The products as the server lists them. */
  real: readonly Product[]
  /** Details that only this window has about the products added in it, by slug. */
  session: ReadonlyMap<string, Partial<CreativeProduct>>
  moved: MovedProducts
  /** True if the server keeps no products for this account. */
  unsupported: boolean
  /** `force` reads the list again. */
  load: (options?: { force?: boolean }) => Promise<void>
  /** Reads the list again, or waits for the read that is already running. */
  refresh: () => Promise<void>
  add: (product: NewProduct) => Promise<CreativeProduct>
  update: (slug: string, changes: UpdateProduct) => Promise<Product>
  remove: (slug: string) => Promise<void>
}

/** The account's catalogue, for every page that offers a product. */
export const useProductsStore = create<ProductsState>()((_set, get, store) => {
  const { load, refresh, change } = createStoreRead(store, async () => {
    const { products, unsupported } = await api.products()
    const { real, moved } = get()
    return { real: products, unsupported, moved: movedProducts(real, products, moved) }
  })

  const pageOf = (slug: string) => get().real.find((held) => held.slug === slug)?.link

  return {
    ...UNREAD,
    real: [],
    session: new Map(),
    moved: new Map(),
    unsupported: false,
    load,
    refresh,

    async add(typed) {
      const body = createProductBody(typed)
      const known = new Set(get().real.map(({ slug }) => slug))
      const made = await api.createProduct(body, known)
      const { industry, words } = typed
      const own = { isNew: true, ...(industry && { industry }), ...(words && { words }) }
      change(({ real, session }) => ({
        real: [...real.filter(({ slug }) => slug !== made.slug), made],
        session: new Map([...session, [made.slug, own]]),
      }))
      return { ...toCreativeProduct(made), ...own }
    },

    async update(slug, changes) {
      const page = pageOf(slug)
      const product = await api.updateProduct(slug, changes).catch((error: unknown) => {
        // A colleague has deleted the product.
        if (isNotFound(error)) void refresh()
        throw error
      })
      change(({ real, session, moved }) => ({
        real: real.map((held) => (held.slug === slug ? product : held)),
        session: without(session, slug),
        // The change may have given the product another slug.
        moved: movedProducts([{ ...product, slug }], [product], moved),
      }))
      moveGroupLinks(slug, page, product.link)
      // Another product may still be sold on the former page.
      const others = get().real.filter((one) => one !== product)
      if (!others.some(({ link }) => isSamePlace(link, page ?? ''))) moveAdLinks(page, product.link)
      return product
    },

    async remove(slug) {
      const page = pageOf(slug)
      await api.deleteProduct(slug)
      change(({ real, session }) => ({
        real: real.filter((held) => held.slug !== slug),
        session: without(session, slug),
      }))
      moveGroupLinks(slug, page, null)
    },
  }
})

/** The product's current slug on the server. */
export const slugNow = (slug: string) => currentSlug(slug, useProductsStore.getState().moved)

const without = (session: ProductsState['session'], slug: string) =>
  new Map([...session].filter(([key]) => key !== slug))
