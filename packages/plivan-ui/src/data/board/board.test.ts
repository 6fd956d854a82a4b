import { expect, test } from 'vitest'
import { feedbackValueOf, parseFeedbackValue } from './answer-votes.ts'
import {
  boardValueOf,
  itemAt,
  parseBoardValue,
  withoutItem,
  withSavedCharts,
} from './stored-board.ts'

const chart = { kind: 'stat', value: '$4' } as const
const saved = (title: string) => ({ title, sub: 'From chat 4', chart, bullets: [] })

test('boards of earlier versions are read as far as they can be', () => {
  const items = ['What sold best?', { title: 'Odd', sub: '', chart: { kind: 'cloud' } }, 4, null]
  expect(parseBoardValue({ widgets: { items: ['Performance', 4] }, saved: { items } })).toEqual({
    widgets: ['Performance'],
    note: '',
    saved: ['What sold best?', 'Odd'].map((title) =>
      expect.objectContaining({
        title,
        sub: 'From Ask AI',
        chart: { kind: 'empty', message: expect.any(String) },
      }),
    ),
  })
  expect(parseBoardValue([]).widgets).toEqual([])
})

test('positions count the catalogue’s charts first, and only the chosen chart is removed', () => {
  const board = { widgets: ['a', 'b'], note: '', saved: ['c', 'd', 'e'].map(saved) }
  const item = itemAt(board, 3)
  expect(item).toEqual(saved('d'))
  const left = withoutItem(parseBoardValue(boardValueOf(board)), item ?? '')
  expect([...left.widgets, ...left.saved.map(({ title }) => title)]).toEqual(['a', 'b', 'c', 'e'])
  expect([itemAt(board, 5), itemAt(board, -1)]).toEqual([undefined, undefined])
  expect(withSavedCharts(board, [saved('d')]).saved).toHaveLength(3)
})

test('a later answer in the same chat does not replace the charts of the first', () => {
  const first = saved('Purchases by ad')
  const second = { ...first, chart: { ...chart, value: '$9' } }
  const board = { widgets: [], note: '', saved: [first] }
  expect(withSavedCharts(board, [second]).saved).toEqual([first, second])
})

test('an overlong vote is shortened, and the others stay', () => {
  const vote = (question: string, text = '') => ({
    question,
    answer: { text, bullets: [] },
    vote: 'good' as const,
    at: '',
  })
  const others = Array.from({ length: 60 }, (_, at) => vote(`${at}`))
  const stored = parseFeedbackValue(feedbackValueOf([vote('long', 'ö'.repeat(90_000)), ...others]))
  expect(stored).toHaveLength(50)
  expect(stored[0]?.question).toBe('long')
  expect(stored[0]?.answer.text.length).toBeGreaterThan(100)

  const long = Array.from({ length: 25 }, (_, at) => vote(`${at}`, 'x'.repeat(3000)))
  // When there is not enough space, a tenth of the votes is dropped at a time.
  expect(parseFeedbackValue(feedbackValueOf(long))).toHaveLength(19)
})
