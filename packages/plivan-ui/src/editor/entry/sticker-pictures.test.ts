import { expect, test } from 'vitest'
import { pictureNameOf, pictureTypeOf, preparePicture, svgDrawnSize } from './sticker-pictures.ts'

test.each([
  ['summer_sale--logo.PNG', '', 'image/png', 'Summer sale logo'],
  ['a.jpeg', 'image/jpeg; charset=x', 'image/jpeg', 'A'],
  ['picture.png', 'application/octet-stream', null, 'Picture'],
  ['--.webp', '', 'image/webp', 'Your sticker'],
])('%s of type "%s" is %s, named "%s"', (name, type, picture, title) => {
  expect(pictureTypeOf({ name, type })).toBe(picture)
  expect(pictureNameOf({ name }, 'Your sticker')).toBe(title)
})

test.each([
  [0, 'a.png', 'That file could not be read'],
  [5 * 1024 * 1024 + 1, 'a.png', 'The picture is over 5 MB. Pick a smaller one.'],
  [10, 'a.txt', 'Pick a picture: PNG, JPG, SVG or WebP'],
])('%d bytes in %s are refused: %s', async (bytes, name, reason) => {
  await expect(preparePicture(new File([new Uint8Array(bytes)], name))).rejects.toThrow(reason)
})

test('small drawings grow to the size of large ones', () => {
  expect(svgDrawnSize(24, 12)).toEqual({ width: 1200, height: 600 })
  expect(svgDrawnSize(0, 0)).toEqual({ width: 1200, height: 1200 })
})
