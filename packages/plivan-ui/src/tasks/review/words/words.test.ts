import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import type { TicketExecution } from '@plivan/contract/records/execution.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { expect, test, vi } from 'vitest'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { snapshotOf } from '../../../testing/records.ts'
import { answer, installServer, refusal } from '../../../testing/stand-in-bridge.ts'
import { messageOf, requestOf, runOf, variantOf } from '../../../testing/ticket-parts.ts'
import { setTaskEdit } from '../../../work/record/task-mock-store.ts'
import type { Sent } from '../../model/messages/sent.ts'
import { holdApprove } from '../verdicts/held-approvals.ts'
import { reviewDesk } from '../verdicts/review-desk.ts'
import { confirmDelivered } from './delivered-change.ts'
import { takeWords } from './take-words.ts'

const chatWith = (execution: TicketExecution, variants: Variant[]) => {
  const snapshot = snapshotOf('a')
  return { ...snapshot, ticket: { ...snapshot.ticket, execution, variants } }
}

/** Opens a chat whose server answers by the last part of each request. */
function openChat(
  chat: ReturnType<typeof chatWith>,
  answers: Record<string, () => PlivanResponse>,
) {
  usePlivan.setState({ snapshots: { a: chat } })
  const sent: [string, unknown][] = []
  installServer((request, body) => {
    const name = request.split('/').at(-1) ?? ''
    if (!request.startsWith('GET')) sent.push([name, body])
    return answers[name]?.() ?? answer(chat)
  })
  const sendMessage = vi
    .fn<() => Promise<Sent>>()
    .mockResolvedValue({ sent: true, intent: 'message' })
  const say = (text: string) =>
    takeWords({ snapshot: chat, jobs: [], text, attachmentIds: [], sendMessage })?.()
  return { sent, say, sendMessage, desk: reviewDesk('a') }
}

const video = (id: string, more: Partial<Variant> = {}) =>
  variantOf(id, { url: 'https://a.example/1.mp4', ...more })
const atGate = chatWith(runOf('waiting_review', { gate: 'video' }), [video('x'), video('y')])
const read = (kind: string) => ({ read: () => answer({ kind }) })

test('a note at a review changes what waits, but not what was just approved', async () => {
  const { sent, say, desk } = openChat(atGate, read('note'))
  holdApprove(desk, video('x'))
  expect(await say(' Shorter ')).toMatchObject({ sent: true, intent: 'gate_note' })
  expect(sent).toEqual([
    ['read', { text: 'Shorter' }],
    ['approve', { variantIds: ['x'], step: 'video' }],
    ['decline', { variantIds: ['y'], step: 'video', message: 'Shorter' }],
  ])

  holdApprove(desk, video('x'))
  holdApprove(desk, video('y'))
  expect(await say('Shorter')).toMatchObject({ sent: false })
  expect(sent.map(([name]) => name).slice(3)).toEqual(['read', 'approve'])
})

test.each([
  ['explain', 'explain', ['read']],
  ['new_round', 'new_round', ['read', 'round']],
])('words that the service reads as %s decline nothing', async (kind, intent, requests) => {
  const { sent, say } = openChat(atGate, read(kind))
  expect(await say('Why?')).toMatchObject({ sent: true, intent })
  expect(sent.map(([name]) => name)).toEqual(requests)
})

const done = chatWith(runOf('done'), [video('x', { status: 'approved' })])
const offered = {
  read: () => answer({ kind: 'change', delivered: { variantId: 'x', credits: 225 } }),
}
const refused = (details: object) => () =>
  answer({ error: { code: 'CONFLICT', message: 'No', details } }, 409)

test('a price that has moved is offered anew before anything is spent', async () => {
  const change = refused({ cause: 'price_moved', credits: 300 })
  const { sent, say, desk, sendMessage } = openChat(done, { ...offered, change })
  expect(await say('Slower')).toEqual({ sent: true, intent: null })
  await Promise.all([confirmDelivered(desk), confirmDelivered(desk)])
  expect(desk.state.getState().deliveredAsk).toMatchObject({
    credits: 300,
    moved: true,
    changing: false,
  })
  await confirmDelivered(desk)
  const prices = sent.flatMap(([name, body]) => (name === 'change' ? [body] : []))
  expect(prices).toMatchObject([{ credits: 225 }, { credits: 300 }])
  expect(await say('Slower')).toMatchObject({ sent: false })
  expect(sendMessage).not.toHaveBeenCalled()
})

test('a change that cannot be made any more becomes a message', async () => {
  const { say, desk, sendMessage } = openChat(done, {
    ...offered,
    change: refused({ cause: 'not_available' }),
  })
  await say('Slower')
  await confirmDelivered(desk)
  expect(sendMessage).toHaveBeenCalledOnce()
  expect(desk.state.getState().deliveredAsk).toBeNull()
})

test.each([
  ['has begun', runOf('running'), false],
  ['has not begun', runOf('done'), true],
])('without an answer the chat tells whether the change %s', async (_, execution, keeps) => {
  const change = () => {
    throw new Error('The line is dead')
  }
  const { say, desk, sendMessage } = openChat(done, { ...offered, change })
  await say('Slower')
  const now = chatWith(execution, done.ticket.variants)
  const { ticket } = now
  const newer = { ...now, ticket: { ...ticket, revision: 2 } }
  installServer((request) => (request.startsWith('GET') ? answer(newer) : change()))
  await confirmDelivered(desk)
  expect(desk.state.getState().deliveredAsk !== null).toBe(keeps)
  expect(sendMessage).not.toHaveBeenCalled()
})

test('words go out as a plain message when the service cannot read them', async () => {
  const { say, sendMessage } = openChat(done, { read: () => refusal(500, 'INTERNAL') })
  await say('Slower')
  expect(sendMessage).toHaveBeenCalledOnce()
})

test('while the agent asks, only words about a quoted result go there', async () => {
  const options = [{ id: 'o', label: 'Warm' }]
  const question = { text: 'Which idea?', options, allowFreeText: true }
  const asking = {
    ...done,
    requests: [requestOf({ analysisState: 'waiting_input' })],
    messages: [messageOf('q', { question })],
  }
  const { sent, say } = openChat(asking, {})
  expect(say('Make it slower')).toBeUndefined()
  const edit = { variantId: 'x', assetId: 'asset-x', ticketId: 'a', round: null }
  setTaskEdit({ kind: 'finished', ...edit })
  expect(await say('Make it slower')).toMatchObject({ sent: true, intent: 'edit' })
  expect(sent).toMatchObject([
    ['messages', { text: 'Make it slower', quote: { variantId: 'x', version: 1 } }],
  ])
})
