import { expect, test } from 'vitest'
import { openMedia } from '../media/media-files.ts'
import { mediaFolder } from '../media/media-folder.ts'
import { openShop } from './shop.ts'

const shop = openShop(openMedia(mediaFolder))

test.each(['video', 'image'] as const)('every %s is told from all others by its line', (media) => {
  const lines = shop.creatives(media, null).map(({ line }) => line)
  expect(lines.filter((line, at) => lines.indexOf(line) !== at)).toEqual([])
})

test('whoever asks for a product is offered nothing about another', () => {
  for (const { slug } of shop.products) {
    const about = shop.ideas('video', slug).map(({ product }) => product ?? slug)
    expect(new Set(about)).toEqual(new Set([slug]))
  }
})
