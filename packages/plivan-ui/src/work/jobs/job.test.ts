import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { expect, test } from 'vitest'
import { cardOf } from '../../testing/records.ts'
import { requestOf, runOf, variantOf } from '../../testing/ticket-parts.ts'
import type { OpenQuestion } from '../questions/open-question.ts'
import { workOfChats } from './chat-work.ts'
import { jobAction, jobsHead, jobStepLabel } from './job-words.ts'
import { type Job, jobsOf } from './job.ts'

const QUESTION: OpenQuestion = {
  ticketId: 'a',
  messageId: 'm',
  text: 'Which?',
  step: 'Question 1 of 2',
  options: [{ id: 'a', label: 'A' }],
  inChat: false,
}
const MUG = { slug: 'mug', name: 'Speckle mug', imageUrl: 'https://a.example/mug' }
const SALT = { slug: 'salt', name: 'Salt & Co.', imageUrl: null }
const CONTEXT = { products: [MUG, SALT], questions: { a: QUESTION } }
const FRAMES = [variantOf('x', { step: 'keyframes', url: 'https://a.example/x' })]
const REVIEWED = [variantOf('v', { url: 'https://a.example/v' })]

const jobOf = (more: Partial<TicketSummary>) => {
  const card = cardOf('a', { remoteId: 'remote-a', ...more })
  return jobsOf(workOfChats({ a: card }), CONTEXT, Date.parse(card.updatedAt))[0]
}
const told = (job: Job | undefined) => job && [job.title, jobStepLabel(job), jobAction(job)?.label]

test.each<[string, Partial<TicketSummary>, ReturnType<typeof told>]>([
  [
    'whose request nobody has begun to read',
    { latestRequest: requestOf({ analysisState: 'pending' }) },
    undefined,
  ],
  [
    'that the planner reads',
    { latestRequest: requestOf({ analysisState: 'analysing' }) },
    ['Chat a', 'Writing an answer', 'Open chat'],
  ],
  ['with a question', { needsInput: true }, ['Chat a', 'Question 1 of 2', 'Open chat']],
  ['with a plan', { planReady: true }, ['Chat a', 'The plan is ready for your yes', 'See plan']],
  ['with an approved plan', { planReady: true, planApprovedAt: '2026-03-02T09:00:00Z' }, undefined],
  [
    'that waits for its turn',
    { execution: runOf('pending_capacity', { queuePosition: 4 }) },
    ['Chat a', '4th in line', 'Open chat'],
  ],
  [
    'that draws',
    {
      title: '2 videos, Speckle mug',
      execution: runOf('running', { step: 'keyframes' }),
      variants: FRAMES,
    },
    ['2 videos, Speckle mug', 'Drawing the key frames', 'Open chat'],
  ],
  [
    'with frames to approve',
    { execution: runOf('waiting_review', { gate: 'keyframes' }), variants: FRAMES },
    ['Chat a', 'Key frames to approve', 'See frames'],
  ],
  [
    'that shows its product',
    { execution: runOf('waiting_review', { gate: 'product_samples' }) },
    ['Chat a', 'Product to approve', 'See product'],
  ],
  [
    'with videos to review',
    { execution: runOf('waiting_review', { gate: 'video' }), variants: REVIEWED },
    ['Chat a', 'Ready for your review', 'Review'],
  ],
  [
    'at the Meta limit',
    { execution: runOf('pending_capacity', { queueReason: 'meta_limit' }) },
    ['Chat a', 'Meta’s usage limit is reached', 'Open chat'],
  ],
  [
    'that failed',
    { execution: runOf('failed', { failureCode: 'page_blocked', creditsReturned: 80 }) },
    ['Chat a', 'Page not readable · 80 credits back', 'Try again'],
  ],
  [
    'that is done',
    { execution: runOf('done'), variants: REVIEWED },
    ['Chat a', 'Ready', 'Open Library'],
  ],
])('the row of a chat %s', (_what, more, row) => {
  expect(told(jobOf(more))).toEqual(row)
})

test('a row counts its results and shows one of them, or else its product', () => {
  const drawing = { execution: runOf('running'), params: { media: 'video' } }
  expect(jobOf({ ...drawing, title: '3 videos for the speckle mug.' })).toMatchObject({
    count: 3,
    productId: 'mug',
    thumbUrl: MUG.imageUrl,
    thumbIsFrame: false,
    title: '3 videos, speckle mug',
  })
  expect(jobOf({ ...drawing, title: '3 videos, Salt & Co.' })?.productId).toBe('salt')
  expect(jobOf({ ...drawing, title: 'A 15 second video for the speckle mug' })?.count).toBe(1)
  expect(jobOf({ ...drawing, title: 'A Christmas 2026 video for the speckle mug' })?.count).toBe(1)
  expect(jobOf({ ...drawing, title: '3 video ads for the speckle mug' })?.title).toBe(
    '3 videos, speckle mug',
  )
  const atVideos = {
    execution: runOf('waiting_review', { gate: 'video' }),
    variants: [...FRAMES, ...REVIEWED],
  }
  expect(jobOf(atVideos)).toMatchObject({
    count: 1,
    reviewVideos: 1,
    reviewFirst: 'v',
    stepIndex: 4,
  })
})

test('the question of a job can be answered in the row of its chat', () => {
  const waits = { execution: runOf('waiting_input'), needsInput: true }
  const chat = cardOf('a', { remoteId: 'remote-a', ...waits })
  const silent = cardOf('b', { parentRemoteId: 'remote-a' })
  const asking = cardOf('c', { parentRemoteId: 'remote-a', ...waits })
  const question = { ...QUESTION, ticketId: 'c' }
  const questions = { b: { ...QUESTION, ticketId: 'b' }, c: question }
  const work = workOfChats({ a: chat, b: silent, c: asking })
  const jobs = jobsOf(work, { products: [], questions }, Date.parse(chat.updatedAt))
  expect(jobs.map((job) => job.question)).toEqual([question])
})

test('results of earlier rounds do not count as work in progress', () => {
  const jobs = [{ remoteId: 'remote-c', index: 1, label: '' }]
  const part = { parentRemoteId: 'remote-a' }
  const [work] = workOfChats({
    a: cardOf('a', { remoteId: 'remote-a', jobs }),
    b: cardOf('b', { remoteId: 'remote-b', ...part, variants: REVIEWED }),
    c: cardOf('c', { remoteId: 'remote-c', ...part, variants: FRAMES }),
  })
  expect(work?.card.variants).toEqual(FRAMES)
})

test('the heading counts only the rows of the kind that it names', () => {
  const running = { execution: runOf('running') }
  const failed = { execution: runOf('failed', { dismissedAt: null }) }
  const headOf = (...rows: Partial<TicketSummary>[]) =>
    jobsHead(rows.flatMap((more) => jobOf({ params: { media: 'video' }, ...more }) ?? []))
  expect([
    headOf({ planReady: true }, running, running, failed),
    headOf(running, running, failed),
    headOf(failed),
  ]).toMatchObject([
    { text: 'Waiting for you', count: 1 },
    { text: 'Being made', count: 2 },
    { text: 'Could not be finished', count: 1 },
  ])
})
