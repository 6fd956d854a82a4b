import {
  type Brand,
  BrandProfileSchema,
  BrandSchema,
  BrandsSchema,
  type CreateBrand,
  type UpdateBrand,
} from '@plivan/contract/records/brand.ts'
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
import { ask, orLook, request } from './request.ts'

// Most pages never make these calls, so their records load with the first one.
const productAds = () => import('@plivan/contract/records/product-ads.ts')

interface ProductAdKey {
  categoryId: string
  productId: string
}

const brands = () => ask(BrandsSchema, 'GET /api/brands')
const brandAfter = (id: string, change: Promise<Brand>) =>
  orLook(change, async () => (await brands()).brands.find((brand) => brand.id === id))

const products = () => ask(ProductsSchema, 'GET /api/products')
const projects = () => ask(ProjectsSchema, 'GET /api/projects')

export const shopCalls = {
  /** The account's own brand profile. */
  brand: (signal?: AbortSignal) => ask(BrandProfileSchema, 'GET /api/brand', { signal }),
  brands: {
    list: brands,
    create: (body: CreateBrand) => ask(BrandSchema, 'POST /api/brands', { body }),
    update: (id: string, body: UpdateBrand) =>
      brandAfter(id, ask(BrandSchema, 'PATCH /api/brands/:id', { params: { id }, body })),
    remove: (id: string) => request('DELETE /api/brands/:id', { params: { id } }),
    reanalyze: (id: string) =>
      brandAfter(id, ask(BrandSchema, 'POST /api/brands/:id/reanalyze', { params: { id } })),
  },

  products,
  createProduct: (body: CreateProduct) => ask(ProductSchema, 'POST /api/products', { body }),
  updateProduct: (slug: string, body: UpdateProduct) =>
    orLook(ask(ProductSchema, 'PATCH /api/products/:slug', { params: { slug }, body }), async () =>
      (await products()).products.find((product) => product.slug === slug),
    ),
  deleteProduct: (slug: string) => request('DELETE /api/products/:slug', { params: { slug } }),
  readProductPage: (url: string) =>
    ask(ProductPageSchema, 'POST /api/products/read-page', { body: { url } }),

  productAds: {
    list: async (query: { tab: string; search?: string; limit: number }) =>
      ask((await productAds()).ProductAdsViewSchema, 'GET /api/product-ads', { query }),
    check: async () =>
      ask((await productAds()).ProductAdsCheckAnswerSchema, 'POST /api/product-ads/check'),
    make: async ({ categoryId, productId }: ProductAdKey) =>
      ask((await productAds()).ProductAdRowSchema, 'POST /api/product-ads/make', {
        body: { categoryId, productId },
      }),
    retry: async ({ categoryId, productId }: ProductAdKey) =>
      ask((await productAds()).ProductAdRowSchema, 'POST /api/product-ads/retry', {
        body: { categoryId, productId },
      }),
  },

  projects: {
    list: projects,
    get: (id: string) => ask(ProjectWithTicketsSchema, 'GET /api/projects/:id', { params: { id } }),
    create: (body: { name: string }) => ask(ProjectSchema, 'POST /api/projects', { body }),
    rename: (id: string, body: { name: string }) =>
      orLook(ask(ProjectSchema, 'PATCH /api/projects/:id', { params: { id }, body }), async () =>
        (await projects()).projects.find((project) => project.id === id),
      ),
    remove: (id: string) => request('DELETE /api/projects/:id', { params: { id } }),
  },
}
