import type { TicketExecution } from '@plivan/contract/records/execution.ts'
import type { Ticket } from '@plivan/contract/records/ticket.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { expect, test } from 'vitest'
import { cardOf, snapshotOf } from '../../../testing/records.ts'
import { messageOf, requestOf, runOf, variantOf } from '../../../testing/ticket-parts.ts'
import { gateNoteTargets, heldJobIds, type RoundJob } from '../jobs/round-jobs.ts'
import { type LockReason, lockReason } from './lock-reason.ts'

const atVideos = runOf('waiting_review', { gate: 'video' })
const atImages = runOf('waiting_review', { gate: 'images' })

const job = (kind: RoundJob['kind'], execution: TicketExecution, variants: Variant[] = []) => ({
  kind,
  ticket: cardOf(`${kind}`, { execution, variants }),
  gone: false,
})
const clip = (more: Partial<Variant>) => variantOf('clip', { step: 'video', ...more })
const picture = variantOf('picture', { media: 'image', step: 'images' })
const pictures = job('image', atImages, [picture])
const unseen: RoundJob = { kind: 'video', ticket: null, gone: false }

test.each<[string, RoundJob[], boolean]>([
  ['only pictures', [pictures, pictures], false],
  ['a video that is not begun', [unseen, pictures], true],
  ['a video that never comes', [{ ...unseen, gone: true }, pictures], false],
  [
    'a video on its way',
    [job('video', runOf('running'), [clip({ status: 'rendering' })]), pictures],
    true,
  ],
  [
    'a finished video',
    [job('video', runOf('running'), [clip({ status: 'approved' })]), pictures],
    false,
  ],
  [
    'a video that is made again',
    [job('video', runOf('running'), [clip({ status: 'rendering', version: 2 })]), pictures],
    false,
  ],
  ['a video to review', [job('video', atVideos), pictures], false],
  ['pictures that are done', [unseen, job('image', runOf('done'))], false],
])('whether the pictures of a round with %s are held back: %s', (_, jobs, held) => {
  expect([...heldJobIds(jobs)]).toEqual(held ? ['image'] : [])
})

const chat = (ticket: Partial<Ticket>, asks = false) => ({
  ...snapshotOf('a'),
  ticket: cardOf('a', ticket),
  requests: [requestOf({ analysisState: asks ? 'waiting_input' : 'ready' })],
})
const withJobs = { jobs: [{ remoteId: 'x', index: 1, label: 'A' }] }
const broken = job('video', atVideos, [clip({ status: 'failed' })])
const queued = (queueReason: TicketExecution['queueReason']) => ({
  execution: runOf('pending_capacity', { queueReason }),
})

test.each<[LockReason | null, Partial<Ticket>, RoundJob[]]>([
  [null, {}, []],
  ['working', { execution: runOf('running') }, []],
  ['planner', queued('planner_unavailable'), []],
  ['meta', queued('meta_unavailable'), []],
  ['metaLimit', queued('meta_limit'), []],
  ['queued', queued('behind_own_runs'), []],
  ['waiting', { execution: runOf('waiting_input') }, []],
  ['job', { parentRemoteId: 'chat' }, []],
  ['review', { execution: atVideos }, []],
  [null, { execution: atVideos, variants: [clip({})] }, []],
  ['jobs', { ...withJobs, execution: runOf('waiting_input') }, []],
  [null, { ...withJobs, execution: atImages }, [pictures]],
  ['working', { ...withJobs, execution: atImages }, [unseen, pictures]],
  ['review', { ...withJobs, execution: atVideos }, [broken]],
  ['jobs', { ...withJobs, execution: atVideos }, [job('video', atVideos)]],
])('the message box is locked by "%s"', (reason, ticket, jobs) => {
  expect(lockReason(chat(ticket), jobs)).toBe(reason)
})

test('a question unlocks the message box, whose text is then no note on results', () => {
  const asking = {
    ...chat({ execution: atVideos, variants: [clip({})] }, true),
    messages: [messageOf('q', { question: { text: '?', options: [], allowFreeText: true } })],
  }
  expect(lockReason(asking)).toBeNull()
  expect(gateNoteTargets(asking, [])).toEqual([])
  const targets = gateNoteTargets({ ...asking, messages: [] }, [])
  expect(targets).toMatchObject([{ ticketId: 'a', variants: [{ id: 'clip' }] }])
})
