import { currencyMatches, currenciesOf } from '@plivan/contract/currencies.ts'
import { parseMoney } from '@plivan/contract/money.ts'
import type { ProductPage } from '@plivan/contract/records/product.ts'
import { DEFAULT_CURRENCY } from '../../lib/affixes.ts'
import type { CreativeProduct } from '../entry/creative-product.ts'
import { minorUnits, stockCount, unreadable } from './typed-numbers.ts'

/** The contents of the fields in a product's dialog. */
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

/** The fields that the product's own page can fill. */
export const PAGE_FIELDS = ['name', 'description', 'sizes'] as const
export type PageFieldName = (typeof PAGE_FIELDS)[number]

/** The same for a product of the shop's catalogue, whose name cannot be changed. */
export const PACK_PAGE_FIELDS: readonly PageFieldName[] = ['description', 'sizes']

/** The wanted fields that the page has content for. */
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

/** The most common currency of the products, or else the ad account's. */
export function currencyOfShop(products: readonly CreativeProduct[], ofAds?: string | null) {
  const all = products.flatMap(({ currency }) => currency ?? [])
  const timesOf = (wanted: string) => all.filter((currency) => currency === wanted).length
  const [usual] = [...new Set(all)].toSorted((a, b) => timesOf(b) - timesOf(a))
  return usual ?? ofAds ?? DEFAULT_CURRENCY
}

/** "₪39.90" can only be in shekels. Once the currency is set, its sign is removed from the price. */
export function withCurrency<Priced extends Pick<ProductForm, 'price' | 'currency'>>(
  form: Priced,
): Priced {
  const { sign, sum } = parseMoney(form.price)
  const [only, other] = currenciesOf(sign)
  const isOther = only && !other && !currencyMatches(form.currency, sign)
  const currency = isOther ? only : form.currency
  return sign && currencyMatches(currency, sign) ? { ...form, currency, price: sum } : form
}

/** The currencies that the sign of a price may stand for, when the chosen one is not among them. */
export function possibleCurrencies({ price, currency }: ProductForm) {
  const { sign } = parseMoney(price)
  const currencies = currencyMatches(currency, sign) ? [] : currenciesOf(sign)
  return currencies.length > 1 ? { sign, currencies } : undefined
}

export const priceOf = ({ price, currency }: ProductForm) => minorUnits(price, currency)

/** Which numbers were typed but cannot be read. */
export const unreadableNumbers = ({ price, currency, stock }: ProductForm) => ({
  price: unreadable(price, (typed) => minorUnits(typed, currency)),
  stock: unreadable(stock, stockCount),
})
