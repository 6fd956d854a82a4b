import type { PublishAd } from '@plivan/contract/records/meta-write.ts'
import { expect, test } from 'vitest'
import { reasonNotToRun, reasonToRefuse } from './publish-rules.ts'

const AD: PublishAd = {
  adsetId: '1',
  name: 'Ad',
  media: 'image',
  url: 'https://files.example/a.webp',
  link: 'https://fernandember.example/',
}

test.each([
  [{}, undefined],
  [{ link: 'https://www.fernandember.example/mugs?a=1' }, undefined],
  [{ link: 'https://shop.fernandember.example' }, undefined],
  [{ link: 'https://another-shop.com' }, undefined],
  [{ link: 'https://fernandember.shop/mugs' }, undefined],
  [{ link: 'https://fernandember.co/candles' }, 'Meta could not open fernandember.co'],
  [{ link: 'http://fernandember.example' }, 'Meta needs a link that begins with https'],
  [{ url: 'plivan-media://server/a' }, 'Meta could not read the file'],
  [{ text: 'A miracle\nin a jar' }, 'Meta allows no ad that says “miracle”'],
  [{ text: 'Secure, and procured by hand' }, undefined],
])('whether Meta accepts an ad with %o', (ad, reason) => {
  const sites = ['fernandember.example', 'fernandember.shop']
  expect(reasonToRefuse({ ...AD, ...ad }, sites)).toBe(reason)
})

test.each([
  ['HALF PRICE, TODAY!', true],
  ['Half price, TODAY', false],
  ['-50% NOW', false],
  // These scripts have no capitals.
  ['מבצע סוף שנה', false],
  ['年末セール開催中です', false],
])('"%s" is all in capitals: %s', (headline, shouts) => {
  expect(reasonNotToRun(headline) !== undefined).toBe(shouts)
})
