import { sumsIn } from '@plivan/contract/money.ts'
import { factsOf } from '../reading/sentences.ts'
import type { StoredProduct } from './stored-product.ts'

/** "20% off", "Save 20%" and "-20%", but neither "Save 10 minutes" nor "Shirt - 95% wool" nor "60-70% wool" */
const DISCOUNT = /\d\s?%\s?off\b|\bsave \d+\s?%|(?<![\p{L}\d]|\d\s)[-–−]\d\d?\s?%/iu

/**
 * What ads say about a product. If it has a price, others in its description are left out together
 * with discounts: the text may be an old copy of the shop's page.
 */
export const productFacts = ({
  description,
  price,
}: Pick<StoredProduct, 'description' | 'price'>) =>
  factsOf(description).filter(
    (fact) => price === null || (sumsIn(fact).length === 0 && !DISCOUNT.test(fact)),
  )
