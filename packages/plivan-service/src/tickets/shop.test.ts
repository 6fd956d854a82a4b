import { expect, test } from 'vitest'
import { DEMO_SHOP as shop } from '../testing/demo-shop.ts'

test.each(['video', 'image'] as const)('every %s has a line of its own', (media) => {
  const lines = shop.creatives(media, null).map(({ line }) => line)
  expect(lines.filter((line, at) => lines.indexOf(line) !== at)).toEqual([])
})

test('the ideas for a product never show another product', () => {
  for (const { slug } of shop.products) {
    const about = shop.ideas('video', slug).map(({ product }) => product ?? slug)
    expect(new Set(about)).toEqual(new Set([slug]))
  }
})
