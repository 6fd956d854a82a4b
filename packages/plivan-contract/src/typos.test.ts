import { expect, test } from 'vitest'
import { withoutTypos } from './typos.ts'

const NAMES = ['evenings']
const KNOWN = new Set(['make', 'picture', 'yesterday', 'summery', 'could', 'orders'])

test.each([
  ['mkae a pictrue', 'make a picture'],
  ['yesteday', 'yesterday'],
  ['Evnings', 'evenings'],
  ['pikture', 'picture'],
  // Correct words that only look like typos.
  ['summer', 'summer'],
  ['cold', 'cold'],
  ['ordered', 'ordered'],
  ['Make', 'Make'],
  ['https://pictrue.example/mkae', 'https://pictrue.example/mkae'],
])('“%s” is read as “%s”', (text, read) => {
  expect(withoutTypos(text, NAMES, KNOWN)).toBe(read)
})
