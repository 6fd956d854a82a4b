import { expect, test } from 'vitest'
import { productFacts } from './product-facts.ts'

const COPIED = 'Tea towels\n€19,20 €24,00\n-20%\nNow 20% off!\nWoven of 60-70% linen.'

const TRUE_FACTS = [
  'Made of wool – 100% merino.',
  'Shell of 95% cotton - 5% elastane.',
  '-100% cotton.',
  'Save 10 minutes every morning.',
  'Holds 20% more.',
]

test('facts that only look like a discount are kept', () => {
  const description = TRUE_FACTS.join('\n')
  expect(productFacts({ name: 'Vest', description, price: 2400 })).toEqual(TRUE_FACTS)
})

test.each([
  [2400, ['Tea towels.', 'Woven of 60-70% linen.']],
  // If the product has no price, the prices in the text are the only ones known.
  [null, ['Tea towels.', '€19,20 €24,00.', '-20%.', 'Now 20% off!', 'Woven of 60-70% linen.']],
])('of a copied page about a product for %j, the facts %j are kept', (price, facts) => {
  expect(productFacts({ name: 'Tea towels', description: COPIED, price })).toEqual(facts)
})

test('a name with a full stop is kept whole', () => {
  const description = 'The Mt. Fuji print is drawn by hand. On cotton paper.'
  const facts = ['The Mt. Fuji print is drawn by hand.', 'On cotton paper.']
  expect(productFacts({ name: 'Mt. Fuji print', description, price: null })).toEqual(facts)
})
