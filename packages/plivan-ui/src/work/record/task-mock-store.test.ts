import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import type { Json } from '@plivan/contract/records/shared.ts'
import { expect, test, vi } from 'vitest'
import { z } from 'zod'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { cardOf, sessionOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { variantOf } from '../../testing/ticket-parts.ts'
import { postponeTaskPlan, recordSavedToData } from './shared-task.ts'
import {
  addNote,
  approveTaskPlan,
  removeNote,
  sendNotes,
  unapproveTaskPlan,
} from './task-changes.ts'
import { setPinDraft, setTaskEdit, taskMockNow, useTaskMockStore } from './task-mock-store.ts'
import { EMPTY_TASK, TaskRecordsSchema, verdictTaken } from './task-record.ts'

const state = useTaskMockStore.getState
const PIN = { x: 10, y: 20, text: 'Brighter', version: 1 }

test('the readable parts of a stored record are kept', () => {
  const verdict = { press: 'approve', step: 'video', at: '', variantIds: ['v'], runStartedAt: null }
  const older = { approvedPlanId: 'p', laterPlanId: null, ranPlanId: null, savedToData: false }
  const stored = {
    kept: {
      ...older,
      pins: { v: [PIN, { x: 1 }] },
      verdicts: [
        { ...verdict, versions: [1, 2], takenAt: '' },
        { ...verdict, press: 'shrug' },
      ],
    },
    dropped: { ...older, laterPlanId: undefined, pins: {} },
  }
  expect(TaskRecordsSchema.parse(stored)).toEqual({
    kept: { ...EMPTY_TASK, approvedPlanId: 'p', pins: { v: [PIN] }, verdicts: [verdict] },
  })
})

test('notes stay on their result until they are sent or removed', () => {
  setTaskEdit({ kind: 'review', ticketId: 'a', variantId: 'v' })
  setPinDraft({ ticketId: 'a', variantId: 'v', x: 10, y: 20 })
  expect(state().editing).toBeNull()
  addNote('a', 'v', PIN)
  // The message box may already be in use for another note.
  expect(state().draft).not.toBeNull()
  removeNote('a', 'v', { ...PIN })
  const sent = taskMockNow('a').notes.v ?? []
  expect(sent).toEqual([PIN])
  const since = { ...PIN, text: 'Closer' }
  addNote('a', 'v', since)
  sendNotes('a', 'v', sent)
  sendNotes('a', 'v', [])
  expect(taskMockNow('a')).toMatchObject({ notes: { v: [since] }, pins: { v: [PIN] } })
})

test('an approval is only withdrawn for the plan that was approved', () => {
  approveTaskPlan('a', 'second', 'r')
  unapproveTaskPlan('a', 'first')
  expect(taskMockNow('a').approvedPlanId).toBe('second')
  unapproveTaskPlan('a', 'second')
  expect(taskMockNow('a')).toEqual(EMPTY_TASK)
})

const StateWriteSchema = z.object({ value: z.json() })

/** Holds the shared value of one chat. Each write is answered by the next of the given answers. */
function serveSlot(
  held: Json,
  writes: (((value: Json) => PlivanResponse) | Promise<PlivanResponse>)[],
) {
  let value = held
  installServer((request, body) => {
    const key = 'task:a'
    if (request.startsWith('GET')) return answer({ entries: [{ key, value }] })
    const written = StateWriteSchema.parse(body).value
    const next = writes.shift()
    if (next instanceof Promise) return next
    if (next) return next(written)
    value = written
    return answer({ key, value })
  })
}

test('shared values change immediately, and a refusal restores the server’s value', async () => {
  serveSlot({ laterPlanId: 'theirs', savedToData: false }, [
    () => refusal(500, 'INTERNAL', 'Oh no'),
  ])
  const refused = postponeTaskPlan('a', 'first')
  expect(taskMockNow('a').laterPlanId).toBe('first')
  const kept = postponeTaskPlan('a', 'second')
  await expect(refused).rejects.toThrow('Oh no')
  expect(taskMockNow('a').laterPlanId).toBe('second')
  await kept
  expect(taskMockNow('a').laterPlanId).toBe('second')

  serveSlot(null, [
    () => refusal(500, 'INTERNAL', 'Oh no'),
    () => refusal(500, 'INTERNAL', 'Oh no'),
  ])
  await Promise.allSettled([postponeTaskPlan('a', 'third'), postponeTaskPlan('a', 'fourth')])
  expect(taskMockNow('a').laterPlanId).toBe('second')
})

test('if the server stores no shared values, the page keeps its own', async () => {
  installServer(() => refusal(404, 'NOT_FOUND'))
  await recordSavedToData('a')
  expect(taskMockNow('a').savedToData).toBe(true)
})

test('a verdict records when the server accepted it', () => {
  const late = '2026-03-02T10:00:00Z'
  const variants = [
    variantOf('v', { reviewedAt: '2026-03-02T09:00:00Z' }),
    variantOf('w', { reviewedAt: late }),
    variantOf('other', { reviewedAt: '2026-03-02T11:00:00Z' }),
  ]
  const ticket = cardOf('a', { variants })
  const given = [variantOf('w', { version: 2 }), variantOf('v')]
  expect(verdictTaken({ ticket }, given)).toEqual({ takenAt: late, versions: [2, 1] })
  expect(verdictTaken({ ticket: cardOf('a') }, given)).toEqual({ versions: [2, 1] })
})

test('after a restart, notes are restored for the user who wrote them', () => {
  const kept = new Map<string, string>()
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => kept.get(key) ?? null,
    setItem: (key: string, value: string) => kept.set(key, value),
  })
  const start = (id: string) => {
    usePlivan.setState({ session: null })
    usePlivan.setState({ session: sessionOf(id) })
  }
  start('ada')
  approveTaskPlan('old', 'p', 'r')
  addNote('a', 'v', PIN)
  const later = Array.from({ length: 500 }, (_, at) => [`chat-${at}`, EMPTY_TASK])
  useTaskMockStore.setState({ tasks: { ...state().tasks, ...Object.fromEntries(later) } })
  start('ben')
  expect(state().tasks).toEqual({})
  start('ada')
  expect(taskMockNow('a').notes).toEqual({ v: [PIN] })
  // The device cannot store the records of all chats.
  expect(state().tasks).not.toHaveProperty('old')
  expect(state().tasks).toHaveProperty('chat-0')

  // When the session expires, the page itself still has the notes.
  kept.clear()
  usePlivan.setState({ session: null, sessionEnded: true })
  usePlivan.setState({ session: sessionOf('ada') })
  expect(taskMockNow('a').notes).toEqual({ v: [PIN] })
})
