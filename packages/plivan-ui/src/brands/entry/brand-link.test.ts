import { expect, test } from 'vitest'
import { brandHost, brandInitial, brandLink, brandLinkValid } from './brand-link.ts'

test.each([
  ['  fern.shop/new ', 'https://fern.shop/new', true],
  ['HTTPS://Fern.shop', 'https://Fern.shop', true],
  ['http://fern.shop', 'https://fern.shop', true],
  ['ftp://a.b', 'https://ftp://a.b', false],
  ['localhost', 'https://localhost', false],
  ['.shop', 'https://.shop', false],
  ['   ', '', false],
])('%j is kept as %j', (typed, link, valid) => {
  expect(brandLink(typed)).toBe(link)
  expect(brandLinkValid(link)).toBe(valid)
})

test('a brand shows its host and a whole first character', () => {
  expect(brandHost('https://WWW.shop.fern.example/a?b')).toBe('shop.fern.example')
  expect(brandHost('https://xn--lervrk-sua.dk')).toBe('lerværk.dk')
  expect(['fern', '🌿 Fern', '  '].map(brandInitial)).toEqual(['F', '🌿', '·'])
})
