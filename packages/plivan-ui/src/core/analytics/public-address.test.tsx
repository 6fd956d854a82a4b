import { expect, test } from 'vitest'
import { withoutPrivateAddresses } from './public-address.ts'

const { origin } = location

test.each([
  [`${origin}/#/generate/ticket-42?from=mail`, 'app://marketing-plivan#/generate/:id'],
  [`${origin}/#/reset-password?t=secret&e=a@b.example`, 'app://marketing-plivan#/reset-password'],
  [`${origin}/?t=secret`, 'app://marketing-plivan'],
  ['#/library/review/v1', '#/library/review/:variantId'],
  [`url("${origin}/~media/api/uploads/u1") 2x`, 'url("app://marketing-plivan/api/uploads/:id") 2x'],
  ['plivan-media://server/api/uploads/u1', 'app://marketing-plivan/api/uploads/:id'],
  [`${origin}/assets/lamp.webp?v=1`, 'https://files.example/assets/lamp.webp'],
  [`${origin}.example/a`, `${origin}.example/a`],
  ['https://shop.example/#/a', 'https://shop.example/#/a'],
])('reports contain %s as %s', (text, left) => {
  expect(withoutPrivateAddresses(text, 'https://files.example/')).toBe(left)
})
