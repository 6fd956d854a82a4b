import type { Variant } from '@plivan/contract/records/variant.ts'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { setFailureReporter } from '../../../kit/layers/toast.tsx'
import { deferred } from '../../../testing/deferred.ts'
import { snapshotOf } from '../../../testing/records.ts'
import { answer, installServer, refusal } from '../../../testing/stand-in-bridge.ts'
import { runOf, variantOf } from '../../../testing/ticket-parts.ts'
import { useReviewNote } from '../../../work/record/review-note.ts'
import { addNote } from '../../../work/record/task-changes.ts'
import {
  setPinDraft,
  setTaskEdit,
  taskMockNow,
  useTaskMockStore,
} from '../../../work/record/task-mock-store.ts'
import { followupWordsNow, writeFollowup } from '../../compose/followup/followup-words.ts'
import { APPROVE_UNDO_MS, HELD_RETRY_MS } from '../../model/constants.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import { retryResult } from './change-result.ts'
import {
  approveAll,
  approveNow,
  dropHeld,
  holdApprove,
  sendHeldApprovals,
} from './held-approvals.ts'
import { judge } from './judge.ts'
import { makeVersion } from './make-version.ts'
import { reviewDesk } from './review-desk.ts'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const NOTE = { x: 10, y: 20, text: 'Darker', version: 1 }

/** Sets up tickets at a review, and records what is sent to the server about them. */
function atReview(tickets: Record<string, Variant[]>) {
  const snapshots = Object.fromEntries(
    Object.entries(tickets).map(([id, variants]) => {
      const snapshot = snapshotOf(id)
      const execution = runOf('waiting_review', { gate: variants[0]?.step ?? null })
      return [id, { ...snapshot, ticket: { ...snapshot.ticket, execution, variants } }]
    }),
  )
  usePlivan.setState({ snapshots })
  const sent: [string, unknown][] = []
  installServer((request, body) => {
    const [, id = '', verdict = ''] = /tickets\/(\w+)\/variants\/(\w+)/.exec(request) ?? []
    sent.push([`${verdict} ${id}`, body])
    return answer(snapshots[id])
  })
  return { sent, desk: reviewDesk('a') }
}

const picture = (id: string, more: Partial<Variant> = {}) =>
  variantOf(id, { media: 'image', step: 'images', url: 'https://a.example/1', ...more })
const idsOf = (sent: [string, unknown][]) => sent.map(([, body]) => body)

test('held approvals are sent together, except those undone or given a note since', async () => {
  const variants = ['x', 'y', 'z', 'w'].map((id) => picture(id))
  const { sent, desk } = atReview({ a: variants })
  for (const variant of variants) holdApprove(desk, variant)
  dropHeld(desk, ['y'])
  addNote('a', 'z', NOTE)
  await vi.advanceTimersByTimeAsync(APPROVE_UNDO_MS)
  expect(idsOf(sent)).toEqual([{ variantIds: ['x', 'w'], step: 'images' }])
  expect(desk.state.getState()).toMatchObject({ held: [], judging: [], failure: null })
  expect(taskMockNow('a').verdicts).toMatchObject([{ press: 'approve', variantIds: ['x', 'w'] }])

  // A result with notes is to be changed, not approved.
  holdApprove(desk, picture('z'))
  expect(desk.state.getState().held).toEqual([])
  expect(useTaskMockStore.getState().editing).toMatchObject({ variantId: 'z' })
})

test('a held approval is sent before a retry, and dropped if it is outdated', async () => {
  const failed = picture('z', { status: 'failed' })
  const { sent, desk } = atReview({ a: [picture('x'), picture('y'), failed] })
  holdApprove(desk, picture('x'))
  setTaskEdit({ kind: 'review', ticketId: 'a', variantId: 'z' })
  await retryResult(desk, failed)
  expect(useTaskMockStore.getState().editing).toBeNull()
  expect(sent).toEqual([
    ['approve a', { variantIds: ['x'], step: 'images' }],
    ['retry a', { variantIds: ['z'] }],
  ])

  holdApprove(desk, picture('x'))
  holdApprove(desk, picture('y'))
  // A colleague has approved the first one.
  const now = atReview({ a: [picture('x', { status: 'approved' }), picture('y')] })
  await vi.advanceTimersByTimeAsync(APPROVE_UNDO_MS)
  expect(idsOf(now.sent)).toEqual([{ variantIds: ['y'], step: 'images' }])
})

test('a result is not approved while the message box holds text about it', async () => {
  const [x, y] = [picture('x'), picture('y')]
  const { sent, desk } = atReview({ a: [x, y] })
  setTaskEdit({ kind: 'review', ticketId: 'a', variantId: 'x' })
  writeFollowup('a', 'Warmer')
  await approveAll(desk, [x, y])
  expect(idsOf(sent)).toEqual([{ variantIds: ['y'], step: 'images' }])
  expect(desk.state.getState().failure).toBe(REVIEW_COPY.refused.isEdited)

  writeFollowup('a', '')
  holdApprove(desk, x)
  expect(desk.state.getState().held).toMatchObject([{ id: 'x' }])
  expect(useTaskMockStore.getState().editing).toBeNull()
})

test('a change that was typed in the Library prevents the approval and moves to the message box', async () => {
  const [x, y] = [picture('x'), picture('y')]
  const { sent, desk } = atReview({ a: [x, y] })
  useReviewNote.write('x', 'Warmer')
  await approveAll(desk, [x, y])
  expect(idsOf(sent)).toEqual([{ variantIds: ['y'], step: 'images' }])
  expect(useTaskMockStore.getState().editing).toMatchObject({ variantId: 'x' })
  expect([followupWordsNow('a'), useReviewNote.now('x')]).toEqual(['Warmer', ''])
})

test('held approvals wait for another verdict, unless the chat is closed', async () => {
  const { desk } = atReview({ a: [picture('x'), picture('y'), picture('z')] })
  const reply = deferred<ReturnType<typeof answer>>()
  const sent: unknown[] = []
  installServer((_, body) => {
    sent.push(body)
    return reply.promise
  })
  void judge(desk, { verdict: 'skip', press: 'skip' }, [picture('x')])
  holdApprove(desk, picture('y'))
  await vi.advanceTimersByTimeAsync(APPROVE_UNDO_MS + 2 * HELD_RETRY_MS)
  expect(sent).toEqual([{ variantIds: ['x'] }])
  const forced = sendHeldApprovals(desk, true)
  reply.resolve(answer(usePlivan.getState().snapshots.a))
  expect([...(await forced)]).toEqual(['y'])
})

test('opening the editor does not send the approval of a result twice', async () => {
  const { desk } = atReview({ a: [picture('x')] })
  const reply = deferred<ReturnType<typeof answer>>()
  const { a: chat = snapshotOf('a') } = usePlivan.getState().snapshots
  let sent = 0
  installServer(() => {
    sent += 1
    return reply.promise
  })
  holdApprove(desk, picture('x'))
  await vi.advanceTimersByTimeAsync(APPROVE_UNDO_MS)
  const forEditor = approveNow(desk, picture('x'), 'approve_for_editor')
  const variants = [picture('x', { status: 'approved' })]
  reply.resolve(answer({ ...chat, ticket: { ...chat.ticket, revision: 2, variants } }))
  expect(await forEditor).toBe(true)
  expect(await approveNow(desk, picture('x'), 'approve_for_editor')).toBe(true)
  expect(sent).toBe(1)
})

test('samples are approved by category, and one ticket may fail without the others', async () => {
  const choices = { label: 'What is it?', options: [{ id: 'home', label: 'Home' }] }
  const sample = (id: string, ticketId: string) =>
    variantOf(id, { ticketId, step: 'product_samples', choices })
  const samples = [sample('x', 'a'), sample('y', 'a'), sample('z', 'b')]
  const { sent, desk } = atReview({ a: samples.slice(0, 2), b: samples.slice(2) })
  holdApprove(desk, samples[0] ?? sample('x', 'a'))
  expect(desk.state.getState()).toMatchObject({ held: [], failure: expect.any(String) })

  desk.state.setState({ categories: { x: 'home', y: 'other: Lamps ', z: 'home' } })
  const approving = { verdict: 'approve', press: 'approve' } as const
  expect([...(await judge(desk, approving, samples))].toSorted()).toEqual(['x', 'y', 'z'])
  const step = 'product_samples'
  expect(sent.toSorted(([a], [b]) => a.localeCompare(b))).toEqual([
    ['approve a', { variantIds: ['x'], step, category: 'home' }],
    ['approve a', { variantIds: ['y'], step, category: 'other:Lamps' }],
    ['approve b', { variantIds: ['z'], step, category: 'home' }],
  ])
  // The run cannot continue without its product.
  expect((await judge(desk, { verdict: 'skip', press: 'skip' }, samples)).size).toBe(0)

  const { snapshots } = usePlivan.getState()
  desk.isOpen = true
  installServer((request) =>
    request.includes('/b/') ? refusal(409, 'CONFLICT', 'Too late') : answer(snapshots.a),
  )
  expect([...(await judge(desk, approving, samples))].toSorted()).toEqual(['x', 'y'])
  expect(desk.state.getState().failure).toBe('Too late')

  // Once the operator has left the chat, a failure is reported outside it.
  desk.isOpen = false
  const told = vi.fn<Parameters<typeof setFailureReporter>[0]>()
  setFailureReporter(told)
  await judge(desk, approving, samples)
  setFailureReporter(() => {})
  expect(told.mock.calls).toMatchObject([[{ source: 'ticket_review_afterwards' }]])
})

test('a verdict whose answer was lost counts if the server has accepted it', async () => {
  const { desk } = atReview({ a: [picture('x'), picture('y')] })
  const { a: chat = snapshotOf('a') } = usePlivan.getState().snapshots
  const note = { step: 'images', version: 1, message: '1. Darker', at: chat.ticket.createdAt }
  const variants = [
    picture('x', { status: 'approved' }),
    picture('y', { version: 2, status: 'rendering', feedback: [note] }),
  ]
  const taken = { ...chat, ticket: { ...chat.ticket, revision: 2, variants } }
  installServer((request) =>
    request.startsWith('GET') ? answer(taken) : refusal(0, 'UPSTREAM_UNAVAILABLE', 'No answer'),
  )
  desk.isOpen = true
  addNote('a', 'y', NOTE)
  setTaskEdit({ kind: 'review', ticketId: 'a', variantId: 'y' })
  await makeVersion(desk, [chat])
  expect(taskMockNow('a').notes.y ?? []).toEqual([])
  expect(useTaskMockStore.getState().editing).toBeNull()

  usePlivan.setState({ snapshots: { a: chat } })
  const approving = { verdict: 'approve', press: 'approve' } as const
  expect([...(await judge(desk, approving, [picture('x')]))]).toEqual(['x'])
  expect(desk.state.getState().failure).toBeNull()

  // According to the server, the second result is not approved.
  usePlivan.setState({ snapshots: { a: chat } })
  expect((await judge(desk, approving, [picture('y')])).size).toBe(0)
  expect(desk.state.getState().failure).toBe('No answer')
})

test('no new version is made without the note that is still being written', async () => {
  const { sent, desk } = atReview({ a: [picture('x'), picture('y')] })
  const { a: chat = snapshotOf('a') } = usePlivan.getState().snapshots
  addNote('a', 'x', NOTE)
  setPinDraft({ ticketId: 'a', variantId: 'x', x: 1, y: 1 })
  writeFollowup('a', 'Warmer light')
  await makeVersion(desk, [chat])
  expect(sent).toEqual([])
  expect(desk.state.getState().failure).toBe(REVIEW_COPY.refused.isEdited)

  setPinDraft({ ticketId: 'a', variantId: 'y', x: 1, y: 1 })
  await makeVersion(desk, [chat])
  expect(sent).toHaveLength(1)
})

test('notes that could not be sent are kept', async () => {
  const { desk } = atReview({
    // Another message has led to a new version of the second result.
    a: [picture('x'), picture('y', { version: 2 })],
  })
  addNote('a', 'x', NOTE)
  addNote('a', 'y', { ...NOTE, text: ' Brighter ' })
  const { a: chat } = usePlivan.getState().snapshots
  const sent: unknown[] = []
  installServer((_, body) => {
    sent.push(body)
    return sent.length === 2 ? refusal(500, 'INTERNAL') : answer(chat)
  })
  await makeVersion(desk, chat ? [chat] : [])
  const pin = { x: 10, y: 20, version: 1 }
  expect(sent).toEqual([
    {
      variantIds: ['x'],
      step: 'images',
      message: '1. Darker',
      pins: [{ ...pin, text: 'Darker' }],
    },
    {
      variantIds: ['y'],
      step: 'images',
      message: '1. Brighter',
      pins: [{ ...pin, text: 'Brighter' }],
    },
  ])
  expect(taskMockNow('a')).toMatchObject({
    notes: { y: [{ text: ' Brighter ' }] },
    pins: { x: [{ text: 'Darker' }] },
    verdicts: [{ press: 'makeVersion', variantIds: ['x'], version: 3 }],
  })
})
