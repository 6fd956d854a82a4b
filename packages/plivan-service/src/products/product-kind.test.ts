import { expect, test } from 'vitest'
import { kindOf } from './product-kind.ts'

test.each([
  ['Leather dog collar', 'pets', 'any'],
  ['Leather belt', 'gifts', 'wear'],
  ['Honey candle', 'food', 'home'],
  ['Roma', 'fashion', 'wear'],
])('what is said of “%s” among %s suits: %s', (name, industry, kind) => {
  expect(kindOf({ name, industry })).toBe(kind)
})
