import { expect, test } from 'vitest'
import { kindOf, kindOfLines } from './product-kind.ts'

test.each([
  ['Leather dog collar', 'pets', 'any'],
  ['Leather belt', 'gifts', 'wear'],
  ['Honey candle', 'food', 'home'],
  ['Roma', 'fashion', 'wear'],
  ['Reading glasses', 'gifts', 'wear'],
  ['Wine glasses', 'gifts', 'kitchen'],
  ['Green tea bags', 'gifts', 'food'],
  ['Coat rack', 'home', 'any'],
])('“%s” in the industry %s is of the kind: %s', (name, industry, kind) => {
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
])('“%s” gets the lines for: %s', (name, kind) => {
  expect(kindOfLines({ name, kind: kindOf({ name }) })).toBe(kind)
})
