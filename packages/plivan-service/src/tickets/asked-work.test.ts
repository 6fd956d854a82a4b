import { expect, test } from 'vitest'
import { DEMO_SHOP as shop } from '../testing/demo-shop.ts'
import { readWords } from './asked-work.ts'

test.each<[string[], string[], string[], number]>([
  [['Three 15-second videos for the Hearth candle'], ['3 video'], ['hearth-candle'], 15],
  [['A 30 second reel of a mug and a vase'], ['1 video'], ['fluted-vase', 'speckle-mug'], 30],
  [['2 square pictures and one video'], ['1 video', '2 image'], [], 15],
  // These pictures are what the video is made from, so none are ordered.
  [['Make a video from these photos'], ['1 video'], [], 15],
  [['Something nice for Fern & Ember'], ['1 video'], [], 15],
  [['A video of the lamp with three different openings'], ['3 video'], ['dusk-lamp'], 15],
  [['A couple of pictures of the lamp'], ['2 image'], ['dusk-lamp'], 15],
  [['Ten videos of the lamp'], ['8 video'], ['dusk-lamp'], 15],
  [['80 clips of the Pebble diffuser'], ['8 video'], ['pebble-diffuser'], 15],
  [['Which ads had the best results?'], [], [], 15],
  // The newest words come first. What they leave open is taken from earlier ones.
  [['a bit shorter', '4 pictures of the lamp'], ['4 image'], ['dusk-lamp'], 15],
  [['show me the numbers', '4 pictures of the lamp'], [], ['dusk-lamp'], 15],
])('%j', (texts, media, products, seconds) => {
  const asked = readWords(texts, shop)
  expect(asked.media.map((entry) => `${entry.count} ${entry.media}`)).toEqual(media)
  expect([asked.products, asked.seconds]).toEqual([products, seconds])
})

test.each(['Lantern (blue)', 'Lantern (blue', 'C++ lantern', '* Star'])(
  'a product may be called “%s”',
  (name) => {
    const products = shop.products.map((product, at) => (at === 0 ? { ...product, name } : product))
    const asked = readWords([`Two videos of the ${name}, please`], { ...shop, products })
    expect(asked.products).toEqual([products[0]?.slug])
  },
)
