import { expect, test } from 'vitest'
import { productFacts } from './product-facts.ts'

const COPIED = 'Tea towels\n€19,20 €24,00\n-20%\nNow 20% off!\nWoven of 60-70% linen.'

test.each([
  [2400, ['Tea towels.', 'Woven of 60-70% linen.']],
  // The only price that anybody has told.
  [null, ['Tea towels.', '€19,20 €24,00.', '-20%.', 'Now 20% off!', 'Woven of 60-70% linen.']],
])('of a product for %j, a copied page tells %j', (price, facts) => {
  expect(productFacts({ description: COPIED, price })).toEqual(facts)
})
