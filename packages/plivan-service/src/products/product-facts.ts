import { sumsIn } from '@plivan/contract/money.ts'
import { factsOf } from '../reading/sentences.ts'
import type { StoredProduct } from './stored-product.ts'

/** "20% off", "Save 20%" and "-20%", but neither "Save 10 minutes" nor "Shirt - 95% wool" nor "60-70% wool" */
const DISCOUNT = /\d\s?%\s?off\b|\bsave \d+\s?%|(?<![\p{L}\d]|\d\s)[-–−]\d\d?\s?%/iu

/**
 * What ads say of a product. A description that was copied from the shop's page may name an old price or a
 * sale that is over, and they would stand beside the product's own price.
 */
export const productFacts = ({
  description,
  price,
}: Pick<StoredProduct, 'description' | 'price'>) =>
  factsOf(description).filter(
    (fact) => price === null || (sumsIn(fact).length === 0 && !DISCOUNT.test(fact)),
  )
