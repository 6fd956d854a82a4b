import { expect, test } from 'vitest'
import { openMedia } from '../media/media-files.ts'
import { mediaFolder } from '../media/media-folder.ts'
import { readWords } from './asked-work.ts'
import { openShop } from './shop.ts'

const shop = openShop(openMedia(mediaFolder))

test.each<[string[], string[], string[], number]>([
  [['Three 15-second videos for the Hearth candle'], ['3 video'], ['hearth-candle'], 15],
  [['A 30 second reel of a mug and a vase'], ['1 video'], ['fluted-vase', 'speckle-mug'], 30],
  [['2 square pictures and one video'], ['1 video', '2 image'], [], 15],
  // What a video is made from is no order for pictures.
  [['Make a video from these photos'], ['1 video'], [], 15],
  [['Something nice for Fern & Ember'], ['1 video'], [], 15],
  [['80 clips of the Pebble diffuser'], ['8 video'], ['pebble-diffuser'], 15],
  [['Which ads had the best results?'], [], [], 15],
  // Newest first: what it leaves open was said before.
  [['a bit shorter', '4 pictures of the lamp'], ['4 image'], ['dusk-lamp'], 15],
  [['show me the numbers', '4 pictures of the lamp'], [], ['dusk-lamp'], 15],
])('%j', (texts, media, products, seconds) => {
  const asked = readWords(texts, shop)
  expect(asked.media.map((entry) => `${entry.count} ${entry.media}`)).toEqual(media)
  expect([asked.products, asked.seconds]).toEqual([products, seconds])
})
