import type { AnswerItem, QuestionItem } from '@plivan/contract/records/message.ts'
import { expect, test } from 'vitest'
import { messageOf } from '../../../testing/ticket-parts.ts'
import type { MessageItem } from '../messages/thread-items.ts'
import { answeredItems, foldedAnswers } from './answered-items.ts'
import { unclearAnswer } from './unclear-answer.ts'

const options = [
  { id: 'warm', label: 'Warm' },
  { id: 'cold', label: 'Cold' },
]
const step = (id: string, label: string | null): QuestionItem => ({
  id,
  type: 'options',
  text: `Which ${id}?`,
  label,
  options,
  allowFreeText: true,
  multiSelect: true,
  required: false,
})
const form = messageOf('form', {
  question: {
    text: 'Some questions',
    options: [],
    allowFreeText: false,
    questions: [step('light', 'Light'), step('mood', null)],
  },
})
const given = (questionId: string, more: Partial<AnswerItem> = {}): AnswerItem => ({
  questionId,
  selectedOptionIds: [],
  text: null,
  ...more,
})
const reply = (answers: AnswerItem[]) =>
  messageOf('reply', {
    role: 'user',
    answer: { toMessageId: 'remote-form', selectedOptionIds: [], text: null, answers },
  })

test('the answers to a form are listed in the order of its questions, and others last', () => {
  const answered = answeredItems(
    reply([
      given('gone-b', { selectedOptionIds: ['x'] }),
      given('mood', { skipped: true }),
      given('gone-a'),
      given('light', { selectedOptionIds: ['cold', 'warm', 'old'] }),
    ]),
    form,
  )
  expect(answered.map(({ questionId }) => questionId)).toEqual([
    'light',
    'mood',
    'gone-b',
    'gone-a',
  ])
  expect(answered).toMatchObject([
    { label: 'Light', question: 'Which light?', labels: ['Cold', 'Warm', 'old'], skipped: false },
    { label: 'Which mood?', skipped: true },
    { label: 'gone-b', question: 'gone-b', labels: ['x'] },
    { labels: [] },
  ])
})

test('the card of answers has a line for each question', () => {
  const single = messageOf('q', {
    question: { text: ' Which light? ', options, allowFreeText: true },
  })
  const item = (message: MessageItem['message'], question: MessageItem['question']) =>
    ({ kind: 'message', message, question, reply: null, pending: false, sending: false }) as const
  const words = messageOf('words', {
    role: 'user',
    text: ' but dim ',
    answer: { toMessageId: 'remote-q', selectedOptionIds: ['warm'], text: null },
  })
  const formReply = reply([given('light', { text: 'Dim' }), given('mood', { skipped: true })])
  expect(foldedAnswers([item(words, single), item(formReply, form)])).toMatchObject([
    { question: 'Which light?', answer: 'Warm · but dim', skipped: false, last: true, entry: null },
    { question: 'Which light?', answer: 'Dim', skipped: false, last: false },
    { question: 'Which mood?', answer: '', skipped: true, last: true },
  ])
})

test.each([
  ['ok', true],
  ['x', true],
  [' WARM ', false],
  ['a b', false],
  ['yes please', false],
  ['www.fern.example', false],
  ['', false],
])('%j is probably not an answer: %s', (text, unclear) => {
  expect(unclearAnswer(text, { options })).toBe(unclear)
  expect(unclearAnswer(text, { options: [] })).toBe(false)
})
