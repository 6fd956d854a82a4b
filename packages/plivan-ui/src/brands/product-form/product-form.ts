import type { ProductPage } from '@plivan/contract/records/product.ts'
import { minorUnits, stockCount, unreadable } from './typed-numbers.ts'

/** What stands in the fields of a product's dialog. */
export interface ProductForm {
  name: string
  link: string
  /** An industry's id, or empty. */
  industry: string
  description: string
  sizes: readonly string[]
  /** The size that is being typed. */
  sizeDraft: string
  price: string
  currency: string
  stock: string
}

/** What the product's own page can tell. */
export const PAGE_FIELDS = ['name', 'description', 'sizes'] as const
export type PageFieldName = (typeof PAGE_FIELDS)[number]

/** A product of the shop's catalogue keeps its name. */
export const PACK_PAGE_FIELDS: readonly PageFieldName[] = ['description', 'sizes']

/** Which of the fields the page says something about. */
export const fieldsOnPage = (page: ProductPage, wanted: readonly PageFieldName[]) =>
  wanted.filter((field) => (field === 'sizes' ? page.sizes.length > 0 : page[field].trim() !== ''))

export const withPage = (
  form: ProductForm,
  page: ProductPage,
  found: readonly PageFieldName[],
): ProductForm => ({
  ...form,
  ...Object.fromEntries(found.map((field) => [field, page[field]])),
  ...(found.includes('sizes') && { sizeDraft: '' }),
})

export const priceOf = ({ price, currency }: ProductForm) => minorUnits(price, currency)

/** Which numbers were typed but cannot be read. */
export const unreadableNumbers = ({ price, currency, stock }: ProductForm) => ({
  price: unreadable(price, (typed) => minorUnits(typed, currency)),
  stock: unreadable(stock, stockCount),
})
