import { AdWordsAnswerSchema } from '@plivan/contract/records/ad-words.ts'
import { expect, test } from 'vitest'
import {
  filledRow,
  freshRowWords,
  offeredLinesOf,
  waitsForWords,
  withAnswer,
  withMoreWords,
} from './row-words.ts'
import { adWordsExclude, moreWordsExclude, adWordsBody } from './words-request.ts'

const ROW = {
  id: 'a',
  adsetId: 's',
  creativeId: 'film',
  name: 'Film',
  headline: 'Live headline',
  text: 'Live text',
  link: 'https://fern.example',
}
const OTHER = { ...ROW, id: 'b', headline: 'H1', description: 'Other words' }
const answerOf = (mark: string) =>
  AdWordsAnswerSchema.parse({
    names: [1, 2, 3].map((n) => `${mark} name ${n} (jul 4)`),
    headlines: [1, 2, 3].map((n) => `${mark}${n}`),
    texts: [1, 2, 3].map((n) => `${mark} text ${n}`),
    descriptions: [`${mark} description`],
    variants: [
      { angle: 'reaction', text: `${mark} text 1`, headline: `${mark}1`, description: '' },
    ],
    date: 'jul 4',
    videoType: null,
    product: null,
    offer: null,
    fromScript: true,
  })
const ANSWER = answerOf('H')

test('generated words fill only untouched fields, and two ads get different lines', () => {
  const writing = freshRowWords(ROW, true)
  expect(filledRow(ROW, writing, ANSWER, [OTHER])).toEqual({
    name: 'H name 1 (jul 4)',
    headline: 'H2',
    text: 'H text 1',
    description: 'H description',
  })
  // The operator has typed into one field without changing it, and a colleague has changed another.
  const typed = { ...writing, typed: ['headline'] as const }
  const changed = { ...ROW, text: 'Of a colleague' }
  expect(filledRow(changed, typed, ANSWER, [])).toEqual({
    name: 'H name 1 (jul 4)',
    description: 'H description',
  })
  expect(waitsForWords(typed, 'headline')).toBe(false)
  expect(waitsForWords(typed, 'text')).toBe(true)
  // If the operator writes all other fields, the description is left to the operator too.
  const all = { ...writing, typed: ['name', 'headline', 'text'] as const }
  expect(filledRow(ROW, all, ANSWER, [])).toEqual({})
  // An existing description was written by a person.
  const described = { ...ROW, description: 'Free shipping' }
  const later = filledRow(described, freshRowWords(described, true), ANSWER, [])
  expect(Object.keys(later)).toEqual(['name', 'headline', 'text'])
})

test('more lines change only their field, and the earlier ones are remembered', () => {
  const first = withAnswer(freshRowWords(ROW, false), ANSWER)
  const writing = withMoreWords({ ...first, more: 'headline' }, 'headline', answerOf('N'))
  expect(offeredLinesOf(writing, 'headline')).toEqual(['N1', 'N2', 'N3'])
  expect(offeredLinesOf(writing, 'text')).toEqual(ANSWER.texts)
  expect(writing).toMatchObject({ more: null, past: ['H1', 'H2', 'H3'] })
  expect(writing.angles.get('H1')).toBe('reaction')

  const avoided = moreWordsExclude(ROW, writing, 'headline', ['Of the live ad'], [OTHER])
  expect(avoided.slice(0, 6)).toEqual(['Film', 'Live headline', 'Live text', 'N1', 'N2', 'N3'])
  expect(avoided.indexOf('Of the live ad')).toBeLessThan(avoided.indexOf('H3'))
  expect(avoided.at(-1)).toBe('Other words')
})

test('at most 60 lines are avoided, none of them twice, and long ones are cut', () => {
  const many = Array.from({ length: 80 }, (_, at) => ({ ...ROW, id: `${at}`, name: `Name ${at}` }))
  expect(adWordsExclude(ROW, many)).toHaveLength(60)
  const long = { ...ROW, headline: 'x'.repeat(2500), text: ' film ' }
  expect(adWordsExclude(long, [ROW]).map((line) => line.length)).toEqual([4, 13, 9, 2000])
})

test.each([
  ['12', true, { pageId: '12', variants: true }],
  ['12a', true, { variants: true }],
  ['12', false, {}],
])('the page %s is sent with brands: %s', (pageId, variants, expected) => {
  const subject = { title: ' ', product: 'p'.repeat(300), variants }
  expect(adWordsBody({ ...ROW, pageId }, subject, ['x'])).toEqual({
    creativeId: 'film',
    exclude: ['x'],
    product: 'p'.repeat(191),
    ...expected,
  })
})
