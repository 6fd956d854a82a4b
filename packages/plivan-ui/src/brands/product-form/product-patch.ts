import { currencyExponent } from '@plivan/contract/currencies.ts'
import type { Product, ProductDetails, UpdateProduct } from '@plivan/contract/records/product.ts'
import { majorUnits } from '../../lib/affixes.ts'
import { priceOf, type ProductForm } from './product-form.ts'
import { productLink } from './product-link.ts'
import { collapsed } from './product-names.ts'
import { sameSizes, sizesWithDraft } from './sizes.ts'
import { stockCount } from './typed-numbers.ts'

/** A product that can be changed. */
export type EditableProduct = Product & { details: ProductDetails }

export function formOf(
  { name, industry, details }: EditableProduct,
  currency: string,
): ProductForm {
  const { link, description, sizes, price, stock } = details
  const own = details.currency ?? currency
  return {
    name,
    link: link ?? '',
    industry: industry ?? '',
    description: description ?? '',
    sizes,
    sizeDraft: '',
    price: price === null ? '' : majorUnits(price, own).toFixed(currencyExponent(own)),
    currency: own,
    stock: stock === null ? '' : String(stock),
  }
}

/** Returns only the fields that the form changes. Null clears a field. */
export function productPatch(product: EditableProduct, form: ProductForm): UpdateProduct {
  const { details } = product
  const patch: UpdateProduct = {}
  if (details.addedByHand) {
    const name = collapsed(form.name)
    if (name && name !== product.name) patch.name = name
    if (form.industry && form.industry !== product.industry) patch.industry = form.industry
  }
  const link = productLink(form.link)
  if (link !== (details.link ?? '')) patch.link = link || null
  const description = form.description.trim()
  if (description !== (details.description ?? '')) patch.description = description || null
  const sizes = sizesWithDraft(form.sizes, form.sizeDraft)
  if (!sameSizes(sizes, details.sizes)) patch.sizes = sizes
  const price = priceOf(form)
  // The same amount in another currency is a different price.
  if (price !== details.price || (price !== null && form.currency !== details.currency)) {
    patch.price = price
    if (price !== null) patch.currency = form.currency
  }
  const stock = stockCount(form.stock)
  if (stock !== details.stock) patch.stock = stock
  return patch
}
