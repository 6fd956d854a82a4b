import { expect, test } from 'vitest'
import { readableHost } from './host-name.ts'

test.each([
  'lerværk.dk',
  'www.smørrebrød-og-blåbær.dk',
  'קדרות.co.il',
  'חנות-הקדרות-של-נועה.קום',
  '陶器の店.jp',
  'bücher.example',
  'straße-und-weg.de',
  'i❤.ws',
  'mapleandwool.example',
])('%s is read back from its address', (host) => {
  expect(readableHost(new URL(`https://${host}`).hostname)).toBe(host)
})

test.each(['xn--a!b.dk', 'xn--99999999.dk', 'xn--.dk'])(
  '%s cannot be decoded and stays as it is',
  (host) => {
    expect(readableHost(host)).toBe(host)
  },
)
