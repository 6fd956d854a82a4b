import type { Message } from '@plivan/contract/records/message.ts'
import type { TicketRequest } from '@plivan/contract/records/request.ts'
import { expect, test } from 'vitest'
import { snapshotOf } from '../../../testing/records.ts'
import { messageOf, requestOf, runOf } from '../../../testing/ticket-parts.ts'
import { pendingQuestion } from '../../../work/questions/pending-question.ts'
import { withoutQuestions } from './question-echo.ts'
import { lastAnswered, threadItems } from './thread-items.ts'

const QUESTION = { text: 'Which one?', options: [], allowFreeText: true }
const READS = {
  jobIndex: null,
  status: 'running',
  step: { kind: 'read', line: 'Reads your request', detail: [] },
}
const CHANGE = { product: 'vase', productName: 'Vase' }

const brief = messageOf('brief', { role: 'user', text: 'Two videos' })
const asks = (id: string, more: Partial<Message> = {}) =>
  messageOf(id, { question: QUESTION, ...more })
const says = (id: string, revision = 0, more: Partial<Message> = {}) =>
  messageOf(id, { role: 'user', text: id, revision, ...more })
const answers = (id: string, to: string) =>
  says(id, 0, { answer: { toMessageId: `remote-${to}`, selectedOptionIds: [], text: id } })
const fails = (id: string, error: string) =>
  messageOf(id, { calls: [{ jobIndex: null, status: 'failed', error }] })

const chat = (messages: Message[], requests: Partial<TicketRequest>[] = [{}]) => ({
  ...snapshotOf('a'),
  requests: requests.map((request, place) => requestOf({ revision: place + 1, ...request })),
  messages,
})

const shown = (snapshot: ReturnType<typeof chat>) =>
  threadItems(snapshot).map((item) =>
    item.kind === 'divider' ? `round ${item.revision}` : item.message.id,
  )

test.each<[string, Message[], Partial<TicketRequest>[], string[]]>([
  ['the opening words stand in the brief', [brief, says('more')], [{}], ['more']],
  [
    'a new round has a divider, which a hidden message does not open',
    [brief, says('a'), messageOf('silent', { revision: 1 }), says('b', 2)],
    [{}, {}, {}],
    ['a', 'round 2', 'b'],
  ],
  [
    'a turn of the agent that has no words yet tells its steps',
    [brief, messageOf('silent', { calls: [] }), messageOf('reads', { calls: [READS] })],
    [{}],
    ['reads'],
  ],
  [
    'a turn of the agent that has failed says why, but not in technical words',
    [brief, fails('failed', 'The page did not open.'), fails('silent', 'HTTP 502')],
    [{}],
    ['failed'],
  ],
  [
    'words that change a request before it is planned join its round',
    [brief, says('a', 1), says('b', 2)],
    [{}, { analysisState: 'superseded' }, {}],
    ['a', 'b'],
  ],
  [
    'so do words that are still being sent',
    [brief, says('a', 1), says('local-1', 2)],
    [{}, { analysisState: 'analysing' }],
    ['a', 'local-1'],
  ],
  [
    'but not those that the server has given a round',
    [brief, says('a', 1), says('b', 2)],
    [{}, { analysisState: 'analysing' }, {}],
    ['a', 'round 2', 'b'],
  ],
  [
    'a server without messages tells the follow-ups by their requests',
    [],
    [
      { id: 'first' },
      { id: 'late', kind: 'followup', revision: 3 },
      { id: 'r', kind: 'followup', revision: 2 },
    ],
    ['request-r', 'round 3', 'request-late'],
  ],
])('%s', (_, messages, requests, expected) => {
  expect(shown(chat(messages, requests))).toEqual(expected)
})

test('a failed run explains itself once, in plain words', () => {
  const run = runOf('failed', { startedAt: '2026-03-02T08:00:00Z', error: 'E_RENDER' })
  const result = {
    id: 'why',
    ticketId: 'a',
    revision: 0,
    result: { summary: 'Too dark.' },
    finishedAt: '2026-03-02T09:00:00Z',
  }
  const failed = (text: string) => {
    const snapshot = chat([
      brief,
      messageOf('why', { text }),
      messageOf('fault', { text: 'E_RENDER' }),
    ])
    return { ...snapshot, ticket: { ...snapshot.ticket, execution: run }, results: [result] }
  }
  expect(shown(failed('Too dark.'))).toEqual([])
  const [item] = threadItems(failed('Too dark to see. HTTP 502 came back.'))
  expect(item).toMatchObject({ message: { text: 'Too dark to see.' } })
})

test('the first answer to a question counts, and a change of product is not an answer', () => {
  const note = { ...answers('note', 'q'), productChange: CHANGE }
  const snapshot = chat([brief, asks('q'), note, answers('first', 'q'), answers('second', 'q')])
  expect(lastAnswered(snapshot)).toMatchObject({ question: { id: 'q' }, reply: { id: 'first' } })
})

test.each<[string, Message[], string | undefined]>([
  ['the newest question', [asks('old'), answers('a', 'old'), asks('new')], 'new'],
  ['no question below the operator’s words', [asks('old'), says('a')], undefined],
  [
    'a question above a pressed button and a changed product',
    [asks('q'), says('a', 0, { click: 'approve' }), says('b', 0, { productChange: CHANGE })],
    'q',
  ],
])('%s waits for an answer', (_, messages, id) => {
  const waiting = chat([brief, ...messages], [{ analysisState: 'waiting_input' }])
  expect(pendingQuestion(waiting)?.id).toBe(id)
  expect(pendingQuestion(chat([brief, ...messages]))).toBeNull()
})

test.each([
  ['Which one?', ['Which one?'], ''],
  ['Hello there. **Which one**?', ['which one?'], 'Hello there.'],
  [
    'Tell me:\n1. Which one?\n2. How many?\n\nThanks',
    ['Which one?', 'How many?'],
    'Tell me:\n\nThanks',
  ],
  ['Which ones are left?', ['Which one?'], 'Which ones are left?'],
  ['Fine. How long should it be?', ['How long?'], 'Fine. How long should it be?'],
  ['In any colour you like.', ['Colour?'], 'In any colour you like.'],
  ['Fine', [null, ' ? '], 'Fine'],
])('%j is shown without the questions %j', (text, questions, rest) => {
  expect(withoutQuestions(text, questions)).toBe(rest)
})
