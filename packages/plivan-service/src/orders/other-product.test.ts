import { expect, test } from 'vitest'
import { misnamedProducts } from './other-product.ts'
import { readRequest } from './read-request.ts'

const PRODUCTS = ['Blue mug', 'Autumn yoga course', 'Dusk lamp'].map((name) => ({
  slug: name,
  name,
}))

const read = (text: string) =>
  misnamedProducts(text, PRODUCTS, readRequest(text, { products: PRODUCTS }).unread)

test.each([
  ['A video for my winter yoga course', 'winter yoga course'],
  ['A video of my evening course', 'evening course'],
  ['Two pictures of my red mug', 'red mug'],
  ['A video of our Valentine lamp', 'valentine lamp'],
  ['A Valentine video of the lamp', undefined],
  ['A video for my course “Strong backs”', 'Strong backs'],
  ['A video of the mug “Good morning”', undefined],
  ['A video for my lovely mug', undefined],
  ['A video for our new lamp', undefined],
  ['A warm video of the mug', undefined],
  ['A funny mug video', undefined],
  ['A video for my mug shop', undefined],
  ['A video for people who collect mugs', undefined],
  ['A winter video of the yoga course', undefined],
  ['A winter sale video for my autumn course', undefined],
  ['A Black Friday mug video', undefined],
  ['A red and a blue mug', undefined],
  ['A picture of the mug that says “Red hot”', undefined],
])('“%s” calls a product %s', (text, asked) => {
  expect(read(text)[0]?.asked).toBe(asked)
})
