import type { Message } from '@plivan/contract/records/message.ts'
import type { Plan } from '@plivan/contract/records/plan.ts'
import { expect, test } from 'vitest'
import { snapshotOf } from '../../../testing/records.ts'
import { messageOf, planOf, requestOf, runOf } from '../../../testing/ticket-parts.ts'
import { EMPTY_TASK } from '../../../work/record/task-record.ts'
import { buildTaskThread } from './build-thread.ts'

const at = (minute: number) => `2026-03-02T09:${String(minute).padStart(2, '0')}:00Z`
const QUESTION = { text: 'Which one?', options: [], allowFreeText: true }

const brief = messageOf('brief', { role: 'user', text: 'Two videos', createdAt: at(0) })
const says = (id: string, minute: number, more: Partial<Message> = {}) =>
  messageOf(id, { text: id, createdAt: at(minute), ...more })
const asks = (id: string, minute: number) => says(id, minute, { question: QUESTION })
const answers = (to: string, minute: number) =>
  says(`answer-${to}`, minute, {
    role: 'user',
    answer: { toMessageId: `remote-${to}`, selectedOptionIds: [], text: 'This one' },
  })

const chat = (messages: Message[], plans: Plan[] = []) => ({
  ...snapshotOf('a'),
  requests: [requestOf()],
  messages: [brief, ...messages],
  plans,
})
const sourceOf = (snapshot: ReturnType<typeof chat>) => ({
  snapshot,
  record: EMPTY_TASK,
  rows: [],
  isReading: false,
  jobs: {},
})
const keysOf = (snapshot: ReturnType<typeof chat>) =>
  buildTaskThread(sourceOf(snapshot)).items.map(({ key }) => key)

test('answers share a card, which is placed where the last of them was given', () => {
  const snapshot = chat([
    asks('one', 1),
    answers('one', 2),
    says('between', 3),
    asks('two', 4),
    answers('two', 5),
    says('after', 6),
    says('words', 7, { role: 'user' }),
    asks('three', 8),
    answers('three', 9),
  ])
  const { items } = buildTaskThread(sourceOf(snapshot))
  expect(items.map(({ key }) => key)).toEqual([
    'brief',
    'message-one',
    'message-between',
    'message-two',
    'answers-answer-one',
    'message-after',
    'message-words',
    'message-three',
    'answers-answer-three',
  ])
  const folded = items.flatMap((item) => (item.kind === 'message' && item.folded ? item.key : []))
  expect(folded).toEqual(['message-one', 'message-two', 'message-three'])
})

test('a message with too early a date stays below the message before it', () => {
  const early = says('early', 1, { revision: 1 })
  expect(keysOf(chat([says('late', 5), early], [planOf({ createdAt: at(3) })]))).toEqual([
    'brief',
    'plan-p',
    'message-late',
    'round-1',
    'message-early',
  ])
})

test('a pressed button is shown below its plan, even if the plan has a later date', () => {
  const press = says('press', 2, { role: 'user', click: 'approve' })
  const plan = planOf({ createdAt: at(4), status: 'approved', approvedAt: at(3) })
  expect(keysOf(chat([press], [plan]))).toEqual(['brief', 'plan-p', 'press-press'])
})

test.each<[string, Partial<Plan>, string | null, string]>([
  ['proposed', {}, null, 'card'],
  ['approved', { status: 'approved' }, null, 'waiting'],
  ['run', { status: 'approved' }, at(9), 'line'],
  ['run without an approval', {}, at(9), 'line'],
  ['being changed', { status: 'superseded' }, null, 'waiting'],
])('a plan that is %s is shown as "%s"', (_, more, startedAt, view) => {
  const snapshot = chat([], [planOf({ createdAt: at(4), ...more })])
  const execution = runOf('idle', { startedAt })
  const ticket = { ...snapshot.ticket, execution }
  const { items } = buildTaskThread(sourceOf({ ...snapshot, ticket }))
  expect(items.at(-1)).toMatchObject({ kind: 'plan', view })
})

test('a plan that was replaced by a later one is only shown as a note', () => {
  const first = planOf({ id: 'first', createdAt: at(2), status: 'superseded' })
  const { items } = buildTaskThread(sourceOf(chat([], [first, planOf({ createdAt: at(4) })])))
  expect(items.slice(1)).toMatchObject([{ view: 'replaced' }, { view: 'card' }])
})
