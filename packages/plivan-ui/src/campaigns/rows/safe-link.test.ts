import { expect, test } from 'vitest'
import { placeName } from './place-name.ts'
import { hrefOf, previewFrameOf } from './safe-link.ts'

test.each([
  [' shop.example/a b ', 'https://shop.example/a b'],
  ['HTTP://Shop.example', 'HTTP://Shop.example'],
  ['javascript:alert(1)', undefined],
  ['https://me:secret@shop.example', undefined],
  ['https://', undefined],
  ['  ', undefined],
])('"%s" opens as %s', (link, href) => {
  expect(hrefOf(link)).toBe(href)
})

test.each([
  ['https://facebook.com/ads/1', true],
  ['https://BUSINESS.Facebook.com/ads/1', true],
  ['http://www.facebook.com/ads/1', false],
  ['https://notfacebook.com/ads/1', false],
  ['https://facebook.com.evil.example/ads/1', false],
  ['https://me@facebook.com/ads/1', false],
  [null, false],
])('%s is shown inside the window: %s', (url, isShown) => {
  expect(previewFrameOf(url) !== undefined).toBe(isShown)
})

test.each([
  ['instagram', 'reels', 'Instagram Reels'],
  ['instagram', 'new_corner', 'Instagram new corner'],
  ['big_screen', 'front_row', 'big screen front row'],
  ['threads', '', 'Threads'],
])('%s %s is called "%s"', (platform, position, name) => {
  expect(placeName(platform, position)).toBe(name)
})
