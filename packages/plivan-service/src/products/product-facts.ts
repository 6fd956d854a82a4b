import { sumsIn } from '@plivan/contract/money.ts'
import { factsOf } from '../reading/sentences.ts'
import type { StoredProduct } from './stored-product.ts'

/**
 * Matches "20% off", "Save 20%" and "-20%", but not "Save 10 minutes", "Shirt - 95% wool" or
 * "60-70% wool".
 */
const DISCOUNT = /\d\s?%\s?off\b|\bsave \d+\s?%|(?<![\p{L}\d]|\d\s)[-–−]\d\d?\s?%/iu

/**
 * The facts that ads mention about a product. If the product has a price, prices and discounts in
 * its description are left out, because the text may be an old copy of the shop's page.
 */
export const productFacts = ({
  name,
  description,
  price,
}: Pick<StoredProduct, 'name' | 'description' | 'price'>) =>
  factsOf(description, name).filter(
    (fact) => price === null || (sumsIn(fact).length === 0 && !DISCOUNT.test(fact)),
  )
