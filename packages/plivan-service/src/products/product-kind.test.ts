import { expect, test } from 'vitest'
import { kindOf, kindOfLines } from './product-kind.ts'

test.each([
  ['Leather dog collar', 'pets', 'any'],
  ['Leather belt', 'gifts', 'wear'],
  ['Honey candle', 'food', 'home'],
  ['Roma', 'fashion', 'wear'],
])('what is said of “%s” among %s suits: %s', (name, industry, kind) => {
  expect(kindOf({ name, industry })).toBe(kind)
})

test.each([
  ['Socks', 'wear'],
  ['Baby socks', 'any'],
  ['Potted fern', 'home'],
  ['Young tomato plants', 'any'],
  ['Chocolate eggs', 'food'],
  ['Kids birthday cake', 'food'],
  ['Dog treats', 'any'],
])('the lines for “%s” suit: %s', (name, kind) => {
  expect(kindOfLines({ name, kind: kindOf({ name }) })).toBe(kind)
})
