import { expect, test } from 'vitest'
import { compareUrls, extractUrls, normalizeUrl, onSite, partsOf } from './addresses.ts'

const LINK = 'https://www.Fern.example/Mug/?b=2&a=1&utm_source=x#top'

test.each([
  ['fern.example/mug?a=1&b=2', 'same'],
  ['http://fern.example.:8080/mug?B=2&a=1&fbclid=z&UTM_ID=q', 'same'],
  ['https://fern.example/m%75g/?a=1&b=2', 'same'],
  ['https://shop.fern.example/mug?a=1&b=2', 'domain'],
  ['https://fern.example/mugs?a=1&b=2', 'target'],
  ['https://fern.example/mug?a=1', 'target'],
  ['https://fern.example/mug?a=2&a=1&b=2', 'target'],
])('%s compared with the link: %s', (other, difference) => {
  const [a, b] = [normalizeUrl(LINK), normalizeUrl(other)]
  expect(a && b && compareUrls(a, b)).toBe(difference)
})

test('the encoded form of a site leads to the same place', () => {
  const [a, b] = ['https://lerværk.dk/krus', 'https://xn--lervrk-sua.dk/krus'].map(normalizeUrl)
  expect(a && b && compareUrls(a, b)).toBe('same')
})

test.each([
  'mailto:a@fern.example',
  'https://ada@fern.example',
  'fern.example:port',
  'my mug.example',
  'www.',
  'mug',
  '',
])('%j is not an address', (text) => expect(partsOf(text)).toBeNull())

test.each([
  ['fern.example', true],
  ['fern.example/mugs', true],
  ['fern.example/MUGS/', true],
  ['fern.example/mug', false],
  ['shop.fern.example/mugs', false],
  ['example', false],
])('fern.example/mugs/blue lies on %s: %s', (entry, expected) => {
  const address = normalizeUrl('https://www.fern.example/mugs/blue')
  expect(address && onSite(address, entry)).toBe(expected)
})
test('a site includes its subdomains, but no other host that ends in the same letters', () => {
  const [below, alike] = ['eu.fern.example', 'badfern.example'].map(normalizeUrl)
  expect(below && onSite(below, 'fern.example')).toBe(true)
  expect(alike && onSite(alike, 'fern.example')).toBe(false)
})

test.each([
  ['See (https://fern.example/a), now.', ['https://fern.example/a']],
  ['See https://fern.example/a_(1), now.', ['https://fern.example/a_(1)']],
  ['Go to fern.com/mug! Or www.fern.example.', ['fern.com/mug', 'www.fern.example']],
  ['It is late.Then sleep. Write to ada@fern.com, e.g. today', []],
  ['“https://fern.example/mug?x=1”', ['https://fern.example/mug?x=1']],
])('%s', (text, urls) => {
  const found = extractUrls(text)
  expect(found.map(({ raw }) => raw)).toEqual(urls)
  for (const { raw, start, end } of found) expect(text.slice(start, end)).toBe(raw)
})
