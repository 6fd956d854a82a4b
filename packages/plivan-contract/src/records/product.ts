import { z } from 'zod'
import { CountSchema } from './shared.ts'

/** "pack": from the account's catalogue; "own": added by the owner. */
export const PRODUCT_SOURCES = ['pack', 'own'] as const

export const PRODUCT_NAME_MAX = 200
export const PRODUCT_LINK_MAX = 2048
export const PRODUCT_CATEGORY_MAX = 64
export const PRODUCT_INDUSTRY_MAX = 32
export const PRODUCT_INDUSTRY_ID = /^[a-z0-9][a-z0-9-]*$/
export const PRODUCT_DESCRIPTION_MAX = 2000
export const PRODUCT_SIZES_MAX = 20
export const PRODUCT_SIZE_MAX = 60
/** In minor units of the currency. */
export const PRODUCT_PRICE_MAX = 100_000_000
export const PRODUCT_STOCK_MAX = 1_000_000

/** A video type in which the product is advertised. */
export const ProductFormatSchema = z.object({
  id: z.string().min(1),
  label: z.string().min(1),
  description: z.string(),
})

/** What the product's edit window shows and saves. */
export const ProductDetailsSchema = z.object({
  addedByHand: z.boolean(),
  hidden: z.boolean().optional(),
  link: z.string().nullable(),
  description: z.string().nullable(),
  sizes: z.array(z.string()),
  price: z.int().nullable(),
  currency: z.string().nullable(),
  stock: z.int().nullable(),
})

export const ProductSchema = z.object({
  slug: z.string().min(1),
  name: z.string(),
  /** A signed address that is valid for six hours. */
  imageUrl: z.string().nullable(),
  formats: z.array(ProductFormatSchema).optional(),
  source: z.enum(PRODUCT_SOURCES).optional(),
  link: z.string().nullish(),
  category: z.string().nullish(),
  industry: z.string().nullish(),
  description: z.string().nullish(),
  /** In minor units of `currency`. */
  price: z.int().nullish(),
  currency: z.string().nullish(),
  stock: z.int().nullish(),
  createdAt: z.string().nullish(),
  photoCount: CountSchema.nullish(),
  /** Without them the product cannot be edited. */
  details: ProductDetailsSchema.optional(),
})

export const ProductsSchema = z.object({
  products: z.array(ProductSchema),
  /** The server offers no product list for this account. */
  unsupported: z.boolean().default(false),
})

const nameField = z.string().trim().min(1).max(PRODUCT_NAME_MAX)
const changeFields = {
  link: z.string().trim().max(PRODUCT_LINK_MAX),
  industry: z.string().max(PRODUCT_INDUSTRY_MAX).regex(PRODUCT_INDUSTRY_ID),
  description: z.string().trim().max(PRODUCT_DESCRIPTION_MAX),
  sizes: z.array(z.string().trim().min(1).max(PRODUCT_SIZE_MAX)).max(PRODUCT_SIZES_MAX),
  price: z.int().min(0).max(PRODUCT_PRICE_MAX),
  currency: z.string(),
  stock: z.int().min(0).max(PRODUCT_STOCK_MAX),
  /** The Library item that is the product's picture. */
  imageAssetId: z.string(),
}

export const CreateProductSchema = z
  .object({ ...changeFields, category: z.string().trim().max(PRODUCT_CATEGORY_MAX) })
  .partial()
  .extend({ name: nameField })

/** Null clears a field. */
export const UpdateProductSchema = z.object({
  name: nameField.optional(),
  link: changeFields.link.nullish(),
  industry: changeFields.industry.nullish(),
  description: changeFields.description.nullish(),
  sizes: changeFields.sizes.nullish(),
  price: changeFields.price.nullish(),
  currency: changeFields.currency.nullish(),
  stock: changeFields.stock.nullish(),
  imageAssetId: changeFields.imageAssetId.nullish(),
})

/** Asks the server to read a product's web page. */
export const ReadProductPageSchema = z.object({
  url: z
    .string()
    .trim()
    .max(PRODUCT_LINK_MAX)
    .refine((url) => /^https?:\/\//i.test(url) && URL.canParse(url)),
})

/** What the server read on a product's web page. */
export const ProductPageSchema = z.object({
  name: z.string(),
  description: z.string(),
  sizes: z.array(z.string()),
})

export type Product = z.infer<typeof ProductSchema>
export type Products = z.infer<typeof ProductsSchema>
export type ProductDetails = z.infer<typeof ProductDetailsSchema>
export type ProductFormat = z.infer<typeof ProductFormatSchema>
export type ProductPage = z.infer<typeof ProductPageSchema>
export type CreateProduct = z.input<typeof CreateProductSchema>
export type UpdateProduct = z.input<typeof UpdateProductSchema>
