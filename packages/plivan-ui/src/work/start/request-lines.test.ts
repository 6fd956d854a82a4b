import { expect, test } from 'vitest'
import { withoutSlugs } from './request-lines.ts'

test.each([
  ['One video\n\nProduct: Speckle mug (slug speckle-mug)', 'One video\n\nProduct: Speckle mug'],
  ['Product: Lamp (tall) [lamp-tall]\nMake: 1 video', 'Product: Lamp (tall)\nMake: 1 video'],
  ['Product: Lamp (tall)\nWords [as they are]', 'Product: Lamp (tall)\nWords [as they are]'],
])('%j is read as %j', (request, read) => {
  expect(withoutSlugs(request)).toBe(read)
})
