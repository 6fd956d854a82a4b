import { expect, test } from 'vitest'
import { withAtHand } from './product-callings.ts'
import { productsNamed, ambiguousProducts, pickProduct } from './product-names.ts'

const shopOf = (...names: string[]) => names.map((name) => ({ slug: name, name }))

const DANISH = shopOf('Kaffekop, blå', 'Honningglas 500 g', 'Keramikskål stor')
const GERMAN = shopOf('Schafwolldecke grau', 'Schafwollsocken', 'Leder-Tasche (klein)')
const HEBREW = shopOf('ספל גדול', 'קערת עץ זית')
const JAPANESE = shopOf('抹茶セット', '茶碗 大')
const AMERICAN = shopOf(
  'Hand-sewn leather satchel',
  'Oak & ash board',
  'Dog biscuits 500 g',
  'Soap trio',
)
const COLOGNES = shopOf('Nordhavn No. 5', 'Nordhavn No. 7')
const MUGS = shopOf('Speckle mug, large', 'Speckle mug, small')
const SETS = shopOf('Ceramic mug set of 4', 'Soap gift set')
const PRINTS = shopOf('Print “Stay wild”', 'Frame 8" x 10"')
const SHIRTS = shopOf('Linen shirt white', 'Linen shirt blue', 'Wool scarf')
const SIZES = shopOf('Mug', 'Mug large', 'Mug large black', 'Crème brûlée candle')
const GLAZES = shopOf('Speckle mug', 'Speckle mug, sage green')
const POSTERS = shopOf('Poster A3', 'Poster A4')
const CAFE = shopOf('Flat white', 'Cheesecake', 'Hoodie black', 'Hoodie white', 'Beanie grey')
const CANDLES = shopOf('Summer breeze', 'Wax melts', 'Rose candle', 'Vanilla candle')
const GLASSES = shopOf('Wine glass', 'Music box', 'Tea light')
const FERNS = shopOf('Potted fern', 'Little fern in a grey pot', 'Little light lamp')
const RENAMED = [
  {
    slug: 'Pine board',
    name: 'Pine board',
    formerNames: ['Oak shelf', 'Tall vase'].map((name) => ({ name, until: '2026-01-01' })),
  },
  ...shopOf('Tall vase'),
]

test.each([
  ['2 videos of the kaffekop', DANISH, ['Kaffekop, blå']],
  ['A picture of the blå kaffekop', DANISH, ['Kaffekop, blå']],
  ['Honningglas, 500g: a video', DANISH, ['Honningglas 500 g']],
  ['A video of my keramikskål', DANISH, ['Keramikskål stor']],
  ['3 pics of the Schafwolldecke for 149 €', GERMAN, ['Schafwolldecke grau']],
  ['video schafwolldecke bitte', GERMAN, ['Schafwolldecke grau']],
  ['A reel for the leder tasche', GERMAN, ['Leder-Tasche (klein)']],
  ['A video for my ספל', HEBREW, ['ספל גדול']],
  ['抹茶セットの動画', JAPANESE, ['抹茶セット']],
  ['A video of 茶碗', JAPANESE, ['茶碗 大']],
  ['A video of the satchel', AMERICAN, ['Hand-sewn leather satchel']],
  ['Videos of our leather satchels', AMERICAN, ['Hand-sewn leather satchel']],
  ['A video of the sewn satchel', AMERICAN, ['Hand-sewn leather satchel']],
  ['A picture of the oak and ash board', AMERICAN, ['Oak & ash board']],
  ['A video for my dog biscuits', AMERICAN, ['Dog biscuits 500 g']],
  ['One biscuit on a plate', AMERICAN, ['Dog biscuits 500 g']],
  ['A post for the soap', AMERICAN, ['Soap trio']],
  ['Two wine glasses', GLASSES, ['Wine glass']],
  ['A video of Nordhavn no 7', COLOGNES, ['Nordhavn No. 7']],
  ['No. 5 in two pictures', COLOGNES, ['Nordhavn No. 5']],
  ['A video of the large mug', MUGS, ['Speckle mug, large']],
  ['Speckle mug small, a picture', MUGS, ['Speckle mug, small']],
  ['The set of 4 brighter', SETS, ['Ceramic mug set of 4']],
  ['A picture of the Stay wild print', PRINTS, ['Print “Stay wild”']],
  ['The Print “Stay wild” brighter', PRINTS, ['Print “Stay wild”']],
  ['A video of the Frame 8" x 10"', PRINTS, ['Frame 8" x 10"']],
  ['A video of the white shirt', SHIRTS, ['Linen shirt white']],
  ['The blue one slower', SHIRTS, ['Linen shirt blue']],
  ['A video of the large mug', SIZES, ['Mug large']],
  ['A picture of the black mug', SIZES, ['Mug large black']],
  ['A picture of the speckle mug in sage green', GLAZES, ['Speckle mug, sage green']],
  ['A video of the green speckle mug', GLAZES, ['Speckle mug, sage green']],
  ['A video of the speckle mug', GLAZES, ['Speckle mug']],
  ['A video of the creme brulee candle', SIZES, ['Crème brûlée candle']],
  ['A video of the A4 poster', POSTERS, ['Poster A4']],
  ['A picture of the little fern with the price', FERNS, ['Little fern in a grey pot']],
  ['A video with a little light, of the potted fern', FERNS, ['Potted fern']],
  ['A set of 4 pictures', SETS, []],
  ['A flat picture of the cheesecake', CAFE, ['Cheesecake']],
  ['Beanie video', CAFE, ['Beanie grey']],
  ['A video for the beanie', CAFE, ['Beanie grey']],
  ['A scarf on a white table, with the white text', SHIRTS, ['Wool scarf']],
  ['A video of the oak shelf', RENAMED, ['Pine board']],
  ['A video of the tall vase', RENAMED, ['Tall vase']],
  // These fit several products.
  ['A video of the speckle mug', MUGS, ['Speckle mug, large', 'Speckle mug, small']],
  ['A video of our Nordhavn', COLOGNES, ['Nordhavn No. 5', 'Nordhavn No. 7']],
  ['The hoodie slower', CAFE, ['Hoodie black', 'Hoodie white']],
  // A film shows only one product, so this names none.
  ['One video of all our products', MUGS, []],
  // These are not products of the shop.
  ['A video of my leather saddle', AMERICAN, []],
  ['A video of my hand-sewn leather wallet', AMERICAN, []],
  ['A picture of my dog', AMERICAN, []],
  ['A video with calm music, in warm light', GLASSES, []],
])('“%s” names %j', (text, products, named) => {
  expect(productsNamed(text, products)).toEqual(named)
})

test.each([
  ['A video of the Summer breeze and the candle', ['Rose candle', 'Vanilla candle']],
  ['One of the candle', ['Rose candle', 'Vanilla candle', 'Summer breeze', 'Wax melts']],
  // These only describe the Summer breeze.
  ['A video of our Summer breeze candle', []],
  ['A video of our new candle, Summer breeze', []],
  ['A video of the Summer breeze showing the candle', []],
  ['Another video of the candle', []],
  ['Make the video of the candle slower', []],
  ['A square video this summer', []],
])('in a chat about the Summer breeze and Wax melts, “%s” may mean any of %j', (text, open) => {
  expect(ambiguousProducts(text, withAtHand(CANDLES, ['Summer breeze', 'Wax melts']))).toEqual(open)
})

test.each([
  ['the large one', 'Speckle mug, large'],
  ['small please', 'Speckle mug, small'],
  ['the mug', undefined],
  ['a red one', undefined],
])('after the question which mug, “%s” means %s', (answer, product) => {
  expect(pickProduct(answer, MUGS)).toBe(product)
})
