import { expect, test } from 'vitest'
import { asOneText, factsOf, sentencesOf } from './sentences.ts'

test.each([
  ['Hand-thrown stoneware', ['Hand-thrown stoneware.']],
  ['Hand-thrown stoneware.\nDishwasher safe', ['Hand-thrown stoneware.', 'Dishwasher safe.']],
  ['Details:\n- Holds ca. 3 dl\n- Only kr. 199', ['Holds ca. 3 dl.', 'Only kr. 199.']],
  [
    'Thrown by hand from the green clay of our own\nvalley. Safe at max. 70 °C.',
    ['Thrown by hand from the green clay of our own valley.', 'Safe at max. 70 °C.'],
  ],
  ['手作りの茶碗。電子レンジ対応', ['手作りの茶碗。', '電子レンジ対応。']],
  [null, []],
])('the description %j says %j', (description, facts) => {
  expect(factsOf(description)).toEqual(facts)
})

test.each([
  [['Only this week', 'Made by hand', 'Mug, kr. 199.']],
  [['Look closer.', 'Made by hand.', 'Mug, $28.']],
])('the lines %j can be told apart again after they were joined', (lines) => {
  expect(sentencesOf(asOneText(lines))).toEqual(lines)
})

test.each([
  ['Shampoo 250 ml.', ['Smells of pine.', 'Shampoo 250 ml.', 'Find yours.']],
  ['Max', ['Max is a soft toy.', 'Wash it gently.', 'Max. 30 °C.']],
])('a text about the product “%s” has the sentences %j', (name, sentences) => {
  expect(sentencesOf(sentences.join(' '), name)).toEqual(sentences)
})
