import {
  type Brand,
  BrandProfileSchema,
  BrandSchema,
  BrandsSchema,
  type CreateBrand,
  type UpdateBrand,
} from '@plivan/contract/records/brand.ts'
import type { ProductAdRow } from '@plivan/contract/records/product-ads.ts'
import {
  type CreateProduct,
  ProductPageSchema,
  ProductSchema,
  ProductsSchema,
  type UpdateProduct,
} from '@plivan/contract/records/product.ts'
import {
  ProjectSchema,
  ProjectsSchema,
  ProjectWithTicketsSchema,
} from '@plivan/contract/records/project.ts'
import { holds } from './holds.ts'
import { removed } from './removed.ts'
import { ask, recoverCreated, recoverAnswer, request } from './request.ts'

/** How many search results to request: enough for all products with the same name. */
const PRODUCT_ADS_FOUND = 50

// Most pages never make these calls, so their schemas are loaded with the first call.
const productAds = () => import('@plivan/contract/records/product-ads.ts')

/** The ids or slugs that existed before a record was created, used to recognise the new one. */
type Known = ReadonlySet<string>

const productAdsList = async (query: { tab: string; search?: string; limit: number }) =>
  ask((await productAds()).ProductAdsViewSchema, 'GET /api/product-ads', { query })

/** Starts or retries a product's ads and returns its new row. */
const productAdsAfter = async (row: ProductAdRow, action: 'make' | 'retry') => {
  const { categoryId, productId, title, state } = row
  return recoverAnswer(
    ask((await productAds()).ProductAdRowSchema, `POST /api/product-ads/${action}`, {
      body: { categoryId, productId },
    }),
    async () =>
      (await productAdsList({ tab: 'all', search: title, limit: PRODUCT_ADS_FOUND })).items.find(
        (now) => now.categoryId === categoryId && now.productId === productId,
      ),
    (now) => now.state !== state,
  )
}

const brands = () => ask(BrandsSchema, 'GET /api/brands')
const brandAfter = (id: string, change: Promise<Brand>, isMade?: (brand: Brand) => boolean) =>
  recoverAnswer(
    change,
    async () => (await brands()).brands.find((brand) => brand.id === id),
    isMade,
  )

const products = () => ask(ProductsSchema, 'GET /api/products')
const projects = () => ask(ProjectsSchema, 'GET /api/projects')

export const shopCalls = {
  /** The account's own brand profile. */
  brand: (signal?: AbortSignal) => ask(BrandProfileSchema, 'GET /api/brand', { signal }),
  brands: {
    list: brands,
    create: (body: CreateBrand, known: Known) =>
      recoverCreated(ask(BrandSchema, 'POST /api/brands', { body }), async () =>
        (await brands()).brands.find(({ id, link }) => !known.has(id) && link === body.link),
      ),
    update: (id: string, body: UpdateBrand) =>
      brandAfter(id, ask(BrandSchema, 'PATCH /api/brands/:id', { params: { id }, body }), (brand) =>
        holds(brand, body),
      ),
    remove: (id: string) =>
      removed(request('DELETE /api/brands/:id', { params: { id } }), async () =>
        (await brands()).brands.some((brand) => brand.id === id),
      ),
    reanalyze: (id: string) =>
      brandAfter(id, ask(BrandSchema, 'POST /api/brands/:id/reanalyze', { params: { id } })),
  },

  products,
  createProduct: (body: CreateProduct, known: Known) =>
    recoverCreated(ask(ProductSchema, 'POST /api/products', { body }), async () =>
      (await products()).products.find(({ slug, name }) => !known.has(slug) && name === body.name),
    ),
  updateProduct: (slug: string, body: UpdateProduct) =>
    recoverAnswer(
      ask(ProductSchema, 'PATCH /api/products/:slug', { params: { slug }, body }),
      async () => (await products()).products.find((product) => product.slug === slug),
    ),
  deleteProduct: (slug: string) =>
    removed(request('DELETE /api/products/:slug', { params: { slug } }), async () =>
      (await products()).products.some((product) => product.slug === slug),
    ),
  readProductPage: (url: string) =>
    ask(ProductPageSchema, 'POST /api/products/read-page', { body: { url } }),

  productAds: {
    list: productAdsList,
    check: async () =>
      ask((await productAds()).ProductAdsCheckAnswerSchema, 'POST /api/product-ads/check'),
    make: (row: ProductAdRow) => productAdsAfter(row, 'make'),
    retry: (row: ProductAdRow) => productAdsAfter(row, 'retry'),
  },

  projects: {
    list: projects,
    get: (id: string) => ask(ProjectWithTicketsSchema, 'GET /api/projects/:id', { params: { id } }),
    create: (body: { name: string }, known: Known) =>
      recoverCreated(ask(ProjectSchema, 'POST /api/projects', { body }), async () =>
        (await projects()).projects.find(({ id, name }) => !known.has(id) && name === body.name),
      ),
    rename: (id: string, body: { name: string }) =>
      recoverAnswer(
        ask(ProjectSchema, 'PATCH /api/projects/:id', { params: { id }, body }),
        async () => (await projects()).projects.find((project) => project.id === id),
        ({ name }) => name === body.name,
      ),
    remove: (id: string) =>
      removed(request('DELETE /api/projects/:id', { params: { id } }), async () =>
        (await projects()).projects.some((project) => project.id === id),
      ),
  },
}
