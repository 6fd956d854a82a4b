import { expect, test } from 'vitest'
import { cardOf } from '../../../testing/records.ts'
import { variantOf } from '../../../testing/ticket-parts.ts'
import { rowHeight, tileWidth } from './tile-size.ts'

const made = (media: 'video' | 'image', aspect = '9:16') => ({
  variant: variantOf(aspect, { media, step: media === 'video' ? 'video' : 'images' }),
  ticket: cardOf('a', { params: { video: { aspect } } }),
})

test('the width of a tile follows its file if the shape differs from the order', () => {
  expect(tileWidth(made('video'), 267, 4 / 5)).toBe(214)
  expect(tileWidth(made('video'), 150, 9 / 16)).toBe(140)
})

test.each([
  ['tall videos', [made('video')], 267, [150]],
  ['wide videos', [made('video', '16:9')], 150, [267]],
  ['square pictures', [made('image')], 200, [200]],
  ['a picture beside a tall video', [made('video'), made('image')], 267, [150, 150]],
  ['a picture beside a wide video', [made('video', '16:9'), made('image')], 150, [267, 150]],
])('a row with %s is %i px high', (_what, cards, height, widths) => {
  expect(rowHeight(cards)).toBe(height)
  expect(cards.map((card) => tileWidth(card, height))).toEqual(widths)
})
