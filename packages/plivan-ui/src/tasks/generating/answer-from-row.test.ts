import type { Question, QuestionItem } from '@plivan/contract/records/message.ts'
import { expect, test } from 'vitest'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { snapshotOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { messageOf, requestOf } from '../../testing/ticket-parts.ts'
import { openQuestions } from '../../work/questions/open-question.ts'
import { answerFromRow } from './answer-from-row.ts'

const option = (id: string) => ({ id, label: id.toUpperCase() })
const step = (id: string, when?: string[]): QuestionItem => ({
  id,
  type: 'options',
  text: `Which ${id}?`,
  options: [option(`${id}-a`), option(`${id}-b`)],
  allowFreeText: false,
  multiSelect: false,
  required: false,
  when,
})
const SINGLE: Question = { text: ' ', options: [option('a')], allowFreeText: true }
const FORM: Question = {
  ...SINGLE,
  questions: [step('one'), step('only-for-one-b', ['one-b']), step('two')],
}

function ask(question: Question) {
  const asking = {
    ...snapshotOf('a'),
    requests: [requestOf({ analysisState: 'waiting_input' })],
    messages: [messageOf('m', { question, text: 'Tell me' })],
  }
  usePlivan.setState({ snapshots: { a: asking } })
}

const open = () => {
  const { snapshots, walks } = usePlivan.getState()
  return openQuestions(snapshots, walks)
}

function listen() {
  const sent: unknown[] = []
  installServer((request, body) => {
    sent.push([request, body])
    return answer(snapshotOf('a', 2))
  })
  return sent
}

test('picking an option answers a single question, unless the question has changed', async () => {
  ask(SINGLE)
  const sent = listen()
  expect(open().a).toMatchObject({ text: 'Tell me', step: null, inChat: false })
  expect(await answerFromRow('a', 'm', 'z')).toBe('stale')
  expect(await answerFromRow('a', 'another', 'a')).toBe('stale')
  expect(sent).toEqual([])
  expect(await answerFromRow('a', 'm', 'a')).toBe('sent')
  expect(sent).toEqual([
    ['POST /api/tickets/a/answer', { messageId: 'm', selectedOptionIds: ['a'], attachmentIds: [] }],
  ])
  expect(open()).toEqual({})
})

test('a question about a photo can only be answered in the chat that shows it', async () => {
  const photo = { key: 'p', url: 'https://a.example/p.png', name: 'p.png', index: 1, total: 2 }
  ask({ ...SINGLE, photo })
  expect(open().a).toMatchObject({ options: [], inChat: true })
  expect(await answerFromRow('a', 'm', 'a')).toBe('stale')
})

test('a form is answered step by step, and can be sent again after a refusal', async () => {
  ask(FORM)
  expect(open().a?.step).toBe('Question 1 of 2')
  expect(await answerFromRow('a', 'm', 'one-a')).toBe('next')
  const second = open()
  expect(second.a).toMatchObject({ text: 'Which two?', step: 'Question 2 of 2' })
  const { snapshots, walks } = usePlivan.getState()
  expect(openQuestions({ ...snapshots }, walks, second)).toBe(second)

  installServer(() => refusal(500, 'INTERNAL', 'Oh no'))
  await expect(answerFromRow('a', 'm', 'two-b')).rejects.toThrow('Oh no')
  expect(open()).toEqual(second)

  const sent = listen()
  expect(await answerFromRow('a', 'm', 'two-b')).toBe('sent')
  const answers = [
    { questionId: 'one', selectedOptionIds: ['one-a'], attachmentIds: [] },
    { questionId: 'two', selectedOptionIds: ['two-b'], attachmentIds: [] },
  ]
  expect(sent).toMatchObject([[expect.anything(), { selectedOptionIds: [], answers }]])
  expect(usePlivan.getState().walks).toEqual({})
})
