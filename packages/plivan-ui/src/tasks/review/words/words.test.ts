import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import type { TicketExecution } from '@plivan/contract/records/execution.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { expect, test, vi } from 'vitest'
import { resetLocalState } from '../../../core/sign-out.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { toast } from '../../../kit/layers/toast.tsx'
import { deferred } from '../../../testing/deferred.ts'
import { snapshotOf, uploadOf } from '../../../testing/records.ts'
import { answer, installServer, refusal } from '../../../testing/stand-in-bridge.ts'
import { messageOf, requestOf, runOf, variantOf } from '../../../testing/ticket-parts.ts'
import { setTaskEdit, useTaskMockStore } from '../../../work/record/task-mock-store.ts'
import { messageFiles } from '../../compose/drafts/kept-drafts.ts'
import { followupWordsNow, writeFollowup } from '../../compose/followup/followup-words.ts'
import { APPROVE_UNDO_MS } from '../../model/constants.ts'
import type { Sent } from '../../model/messages/sent.ts'
import { holdApprove } from '../verdicts/held-approvals.ts'
import { reviewDesk } from '../verdicts/review-desk.ts'
import { askAtGate } from './ask-at-gate.ts'
import { confirmDelivered } from './delivered-change.ts'
import { takeWords } from './take-words.ts'

const PHOTO = uploadOf('u', 'mug.png')

const chatWith = (execution: TicketExecution, variants: Variant[]) => {
  const snapshot = snapshotOf('a')
  return { ...snapshot, ticket: { ...snapshot.ticket, execution, variants } }
}

/** Opens a chat with a fake server, whose responses are keyed by the last part of the request. */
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
  const say = (text: string, attachmentIds: string[] = []) =>
    takeWords({ snapshot: chat, jobs: [], text, attachmentIds, sendMessage })?.()
  return { sent, say, sendMessage, desk: reviewDesk('a') }
}

const video = (id: string, more: Partial<Variant> = {}) =>
  variantOf(id, { url: 'https://a.example/1.mp4', ...more })
const atGate = chatWith(runOf('waiting_review', { gate: 'video' }), [video('x'), video('y')])
const read = (kind: string) => ({ read: () => answer({ kind }) })

test('a note during a review changes waiting results, but not those just approved', async () => {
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

  const refusing = openChat(atGate, { ...read('note'), approve: () => refusal(500, 'INTERNAL') })
  holdApprove(desk, video('x'))
  await refusing.say('Shorter')
  expect(refusing.sent.at(-1)).toMatchObject(['decline', { variantIds: ['y'] }])
})

test.each([
  ['pending', 'Nothing has changed. No'],
  ['declined', 'Only some of them are being changed. No'],
] as const)(
  'the error for a note that one job refuses while the result of another job is %s',
  async (status, told) => {
    const { desk } = openChat(atGate, {})
    installServer((request) => {
      if (request.endsWith('/read')) return answer({ kind: 'note' })
      if (request.includes('/b/')) return refusal(409, 'CONFLICT', 'No')
      return answer(chatWith(atGate.ticket.execution, [video('x', { status })]))
    })
    const targets = [
      { ticketId: 'a', variants: [video('x')] },
      { ticketId: 'b', variants: [video('y')] },
    ]
    const words = { text: 'Funnier pictures', attachmentIds: [] }
    expect(await askAtGate(desk, targets, words)).toMatchObject({ sent: false })
    expect(toast.getHistory().at(-1)).toMatchObject({ title: told })
  },
)

test('a note also reaches the results of a job that could not be loaded', async () => {
  const { sent, say } = openChat(atGate, read('note'))
  usePlivan.setState({ snapshots: {} })
  expect(await say('Shorter')).toMatchObject({ sent: true })
  expect(sent.at(-1)).toMatchObject(['decline', { variantIds: ['x', 'y'] }])
})

test('a note does not decline a result that is approved while the note is read', async () => {
  vi.useFakeTimers()
  const { sent, say, desk } = openChat(atGate, {})
  const reading = deferred<PlivanResponse>()
  const approving = deferred<PlivanResponse>()
  installServer((request, body) => {
    sent.push([request.split('/').at(-1) ?? '', body])
    if (request.endsWith('/read')) return reading.promise
    return request.endsWith('/approve') ? approving.promise : answer(atGate)
  })
  holdApprove(desk, video('x'))
  const saying = say('Shorter')
  await vi.advanceTimersByTimeAsync(APPROVE_UNDO_MS)
  reading.resolve(answer({ kind: 'note' }))
  expect(await saying).toMatchObject({ sent: true })
  expect(sent.at(-1)).toMatchObject(['decline', { variantIds: ['y'] }])
  approving.resolve(answer(atGate))
})

test('a result chosen while a change of another is being sent stays chosen', async () => {
  const { say } = openChat(atGate, {})
  const reply = deferred<PlivanResponse>()
  installServer(() => reply.promise)
  const edit = { kind: 'review', ticketId: 'a' } as const
  setTaskEdit({ ...edit, variantId: 'x' })
  const saying = say('Shorter')
  setTaskEdit({ ...edit, variantId: 'y' })
  reply.resolve(answer(atGate))
  expect(await saying).toMatchObject({ sent: true, intent: null })
  expect(useTaskMockStore.getState().editing).toMatchObject({ variantId: 'y' })
  await say('Other music')
  expect(useTaskMockStore.getState().editing).toBeNull()
})

test('text that could not be sent is still about the result that it was written for', async () => {
  const { say, desk } = openChat(atGate, { decline: () => refusal(500, 'INTERNAL') })
  desk.isOpen = true
  const edit = { kind: 'review', ticketId: 'a' } as const
  setTaskEdit({ ...edit, variantId: 'x' })
  const saying = say('Shorter')
  setTaskEdit({ ...edit, variantId: 'y' })
  expect(await saying).toMatchObject({ sent: false })
  expect(useTaskMockStore.getState().editing).toMatchObject({ variantId: 'x' })
})

test('text typed while a change is being sent is about the next version', async () => {
  const changing = chatWith(atGate.ticket.execution, [video('x', { version: 2 }), video('y')])
  const { say } = openChat(atGate, {
    decline() {
      writeFollowup('a', 'Other music. Slower')
      return answer(changing)
    },
  })
  setTaskEdit({ kind: 'review', ticketId: 'a', variantId: 'x', reason: 'dark' })
  writeFollowup('a', 'Other music.')
  await say('Other music.')
  const next = openChat(changing, read('note'))
  await next.say('Slower')
  expect(next.sent).toMatchObject([['decline', { variantIds: ['x'], message: 'Slower' }]])
})

test('text about a decided result only changes the others if it is sent twice', async () => {
  const left = chatWith(atGate.ticket.execution, [video('x', { status: 'approved' }), video('y')])
  const { sent, say } = openChat(left, read('note'))
  setTaskEdit({ kind: 'review', ticketId: 'a', variantId: 'x' })
  expect(await say('Shorter')).toMatchObject({ sent: false })
  expect(sent).toEqual([])
  expect(await say('Shorter')).toMatchObject({ sent: true, intent: 'gate_note' })
})

test.each([
  ['explain', 'explain', ['read']],
  ['new_round', 'new_round', ['read', 'round']],
])('a message that the service reads as %s declines no results', async (kind, intent, requests) => {
  const { sent, say } = openChat(atGate, read(kind))
  expect(await say('Why?')).toMatchObject({ sent: true, intent })
  expect(sent.map(([name]) => name)).toEqual(requests)
})

test('a photo returns to the message box if the service has only answered a question', async () => {
  const { say } = openChat(atGate, read('explain'))
  const files = messageFiles('a')
  files.adopt([PHOTO], { role: 'reference' })
  const sent = files.store.getState().drafts.map(({ key }) => key)
  await say('Also make a video of this mug', files.uploadIds())
  files.remove(...sent)
  expect(files.uploadRoles()).toEqual({ [PHOTO.id]: 'reference' })
})

const done = chatWith(runOf('done'), [video('x', { status: 'approved' })])

test('a change requested in the Library applies to the version in use there', async () => {
  const newest = video('x', { status: 'approved', version: 2 })
  const { sent, say } = openChat(chatWith(runOf('done'), [newest]), {})
  const found = { ticketId: 'a', variantId: 'x', round: null, assetId: 'i' }
  setTaskEdit({ kind: 'finished', ...found, version: 1 })
  await say('Brighter')
  expect(sent).toMatchObject([['messages', { quote: { variantId: 'x', version: 1 } }]])
})

const offered = {
  read: () => answer({ kind: 'change', delivered: { variantId: 'x', credits: 225 } }),
}
const refused = (details: object) => () =>
  answer({ error: { code: 'CONFLICT', message: 'No', details } }, 409)

test('if the price has changed, the new price is offered before anything is spent', async () => {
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

test('a change that was already made on another computer is not paid for again', async () => {
  const { sent, say, desk } = openChat(done, offered)
  await say('Slower')
  const newer = chatWith(runOf('done'), [video('x', { status: 'approved', version: 2 })])
  installServer((request) => {
    sent.push([request.split('/').at(-1) ?? '', null])
    return answer({ ...newer, ticket: { ...newer.ticket, revision: 2 } })
  })
  await confirmDelivered(desk)
  expect(sent.map(([name]) => name)).not.toContain('change')
  expect(desk.state.getState().deliveredAsk).toBeNull()
  expect(followupWordsNow('a')).toBe('Slower')
})

test('if the video can no longer be changed, the text is sent as a plain message', async () => {
  const { say, desk, sendMessage } = openChat(done, {
    ...offered,
    change: refused({ cause: 'not_available' }),
  })
  await say('Slower')
  await confirmDelivered(desk)
  expect(sendMessage).toHaveBeenCalledOnce()
  expect(desk.state.getState().deliveredAsk).toBeNull()
})

const dead = (): never => {
  throw new Error('The line is dead')
}
const gatewayGivesUp = () => refusal(504, 'UPSTREAM_UNAVAILABLE')

test.each([
  ['has begun', runOf('running'), false, dead],
  ['has begun', runOf('running'), false, gatewayGivesUp],
  ['has not begun', runOf('done'), true, dead],
])(
  'whether the offer stays open after a lost answer when the change %s',
  async (_, run, keeps, change) => {
    const { say, desk, sendMessage } = openChat(done, { ...offered, change })
    await say('Slower')
    const now = chatWith(run, done.ticket.variants)
    const { ticket } = now
    const newer = { ...now, ticket: { ...ticket, revision: 2 } }
    installServer((request) => (request.startsWith('GET') ? answer(newer) : change()))
    await confirmDelivered(desk)
    expect(desk.state.getState().deliveredAsk !== null).toBe(keeps)
    expect(sendMessage).not.toHaveBeenCalled()
  },
)

test('a change that may have begun is not offered again', async () => {
  const { say, desk } = openChat(done, offered)
  await say('Slower')
  installServer(dead)
  await confirmDelivered(desk)
  expect(desk.state.getState().deliveredAsk).toBeNull()
  expect(followupWordsNow('a')).toBe('Slower')
})

test('the text of an open offer returns to the message box when the session expires', async () => {
  const { say, desk } = openChat(done, offered)
  await say('Slower')
  resetLocalState({ keepsUnsent: true })
  expect(desk.state.getState().deliveredAsk).toBeNull()
  expect(followupWordsNow('a')).toBe('Slower')
})

test('if the service cannot read a message, it is sent as a plain message', async () => {
  const { say, sendMessage } = openChat(done, { read: () => refusal(500, 'INTERNAL') })
  await say('Slower')
  expect(sendMessage).toHaveBeenCalledOnce()
})

test('text answers the agent’s question, unless it is about a quoted result', async () => {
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
