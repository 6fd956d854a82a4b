import type { CreativeProduct } from '../entry/creative-product.ts'
import { PRODUCTS_COPY } from '../products-copy.ts'
import { type ProductForm, unreadableNumbers } from './product-form.ts'
import { productLink } from './product-link.ts'
import { productNamed } from './product-names.ts'

/** Why a product is not added, and where the form says so. */
export type AddRefusal =
  | { at: 'name'; why: 'name_missing' }
  | { at: 'name'; why: 'name_taken'; message: string }
  | { at: 'industry'; why: 'industry_missing' }
  | { at: 'photo' | 'link' | 'number' }

export function addRefusal(
  form: ProductForm,
  products: readonly CreativeProduct[],
  lacksPhoto: boolean,
): AddRefusal | null {
  if (!form.name.trim()) return { at: 'name', why: 'name_missing' }
  const taken = productNamed(products, form.name)
  if (taken) {
    return { at: 'name', why: 'name_taken', message: PRODUCTS_COPY.add.nameTaken(taken.name) }
  }
  if (!form.industry) return { at: 'industry', why: 'industry_missing' }
  if (lacksPhoto) return { at: 'photo' }
  if (form.link.trim() && !productLink(form.link)) return { at: 'link' }
  const wrong = unreadableNumbers(form)
  return wrong.price || wrong.stock ? { at: 'number' } : null
}
