import { inCurrency, majorUnits } from '../../lib/affixes.ts'
import { decimalsOf, moneyText } from '../../lib/figures.ts'
import type { ProductToAdd } from '../entry/add-product-dialog.tsx'
import { PRODUCTS_COPY } from '../products-copy.ts'
import { priceOf, type ProductForm } from './product-form.ts'
import { productLink } from './product-link.ts'
import { sizesWithDraft } from './sizes.ts'
import { stockCount } from './typed-numbers.ts'

const COPY = PRODUCTS_COPY.add

export function productToAdd(
  form: ProductForm,
  imageAssetId: string | undefined,
): Omit<ProductToAdd, 'photo'> {
  const { industry, currency } = form
  const link = productLink(form.link)
  const description = form.description.trim()
  const words = aboutLine(form)
  const price = priceOf(form)
  const stock = stockCount(form.stock)
  return {
    input: {
      name: form.name.trim(),
      industry,
      sizes: sizesWithDraft(form.sizes, form.sizeDraft),
      ...(link && { link }),
      ...(words && { words }),
      ...(description && { description }),
      ...(price !== null && { price, currency }),
      ...(stock !== null && { stock }),
      ...(imageAssetId && { imageAssetId }),
    },
    price: price ? majorUnits(price, currency) : null,
  }
}

/** What a brief for ads says about the product. */
function aboutLine(form: ProductForm) {
  const { description, stock } = form
  return [description.trim(), priceWords(form), stock.trim() && COPY.stockWords(stock.trim())]
    .filter(Boolean)
    .join(' · ')
}

/**
 * The price as typed, except in currencies without decimals, such as yen, where the digits are
 * grouped.
 */
function priceWords(form: ProductForm) {
  const { currency } = form
  const price = priceOf(form)
  return price !== null && decimalsOf(currency) === 0
    ? moneyText(majorUnits(price, currency), currency)
    : form.price.trim() && inCurrency(form.price.trim(), currency)
}
