import { expect, test } from 'vitest'
import { fillFrom, typedInto } from './code-digits.ts'

const boxes = (code: string) => Array.from(code, (digit) => digit.replace('-', ''))

test.each([
  ['------', 0, '12 34-56', '123456', 5],
  ['------', 4, '1234', '----12', 5],
  ['12----', 2, '3', '123---', 3],
  ['123456', 0, '98', '983456', 2],
])('the boxes %s, from index %i on, take the pasted text %j', (held, at, text, filled, next) => {
  expect(fillFrom(boxes(held), at, text)).toEqual({ boxes: boxes(filled), next })
})

test.each([
  ['a digit after the held one goes on', '1-----', '12', '12----'],
  ['a whole code arrives in one box', '------', '123456', '123456'],
])('%s', (_, held, value, filled) => {
  expect(typedInto(boxes(held), 0, value).boxes).toEqual(boxes(filled))
})
