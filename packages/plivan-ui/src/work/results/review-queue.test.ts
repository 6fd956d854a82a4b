import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { expect, test } from 'vitest'
import { cardOf } from '../../testing/records.ts'
import { runOf, variantOf } from '../../testing/ticket-parts.ts'
import { generatingCounts } from '../jobs/generating-counts.ts'
import { makingCards, makingSetOf } from './making-sets.ts'
import { pictureKey, reviewCounts, reviewQueue } from './review-queue.ts'
import { makingStoryboard, storyboardShape } from './storyboard.ts'

const waiting = (id: string, gate: string, more: Partial<TicketSummary> = {}) =>
  cardOf(id, { remoteId: `remote-${id}`, execution: runOf('waiting_review', { gate }), ...more })
const frame = (id: string, status: 'pending' | 'approved') =>
  variantOf(id, { step: 'keyframes', status, url: `https://a.example/${id}` })

const FRAMES = waiting('frames', 'keyframes', {
  variants: [frame('x', 'pending'), frame('y', 'approved'), frame('z', 'pending')],
})
const VIDEOS = waiting('videos', 'video', {
  title: '2 videos, Hearth candle',
  variants: [
    frame('old', 'approved'),
    variantOf('v'),
    variantOf('w'),
    variantOf('picture', { media: 'image', step: 'images' }),
  ],
})
const PICTURES = waiting('pictures', 'images', {
  variants: [variantOf('p', { media: 'image', step: 'images' })],
})

test('each waiting result is counted once, whether key frames, a video or a picture', () => {
  const queue = reviewQueue([FRAMES, VIDEOS, PICTURES])
  expect(queue.videos.map(({ variantId, product }) => [variantId, product])).toEqual([
    ['v', 'Hearth candle'],
    ['w', 'Hearth candle'],
  ])
  expect([...queue.pictureKeys]).toEqual([pictureKey('remote-pictures', 'p')])
  expect(queue.frameCards.map(({ video }) => video?.position)).toEqual([1, 3])
  expect(reviewCounts(queue)).toEqual({
    videos: 2,
    images: 1,
    frameSets: 1,
    frameCards: 2,
    toReview: 3,
    toApprove: 1,
    library: 5,
  })
})

test('a video is reviewed in the version that was put in use, until a newer one is made', () => {
  const first = { step: 'video', version: 1, concept: null, url: 'https://a.example/1', at: 'then' }
  const second = variantOf('v', { version: 2, url: 'https://a.example/2', history: [first] })
  const shown = (inUse: number | null) =>
    reviewQueue([{ ...VIDEOS, variants: [{ ...second, inUse }] }]).videos
  expect(shown(1)).toMatchObject([{ version: 1, url: first.url }])
  expect(shown(null)).toMatchObject([{ version: 2, url: second.url }])
})

test('the pill counts the same when the jobs of a chat wait', () => {
  const job = { parentRemoteId: 'remote-chat' }
  const tickets = {
    chat: waiting('chat', 'video', { jobs: [{ remoteId: 'remote-videos', index: 1, label: '' }] }),
    videos: { ...VIDEOS, ...job },
    pictures: { ...PICTURES, ...job },
    frames: FRAMES,
  }
  const counts = generatingCounts(tickets, {}, Date.parse(FRAMES.updatedAt))
  expect(counts).toEqual({ generating: 0, toAnswer: 1, toReview: 3, failed: 0 })
  expect(reviewCounts(reviewQueue(tickets)).toReview).toBe(counts.toReview)
})

test('a single video is shown by its own key frames, and finished videos share a card', () => {
  const drawn = Array.from({ length: 6 }, (_, place) => ({
    index: place + 1,
    role: 'detail' as const,
    url: `https://a.example/${place}`,
  }))
  const one = waiting('one', 'keyframes', {
    variants: [variantOf('x', { step: 'keyframes', keyframes: drawn })],
  })
  const set = makingSetOf(one)
  expect(set && makingStoryboard(set)).toMatchObject({
    total: 6,
    approved: 0,
    frames: { length: 4 },
  })
  const finished = makingSetOf(VIDEOS)
  expect(finished && makingCards(finished)).toEqual([finished])
})

test.each([
  [0, 1, 1, false],
  [3, 3, 1, true],
  [4, 2, 2, false],
  [9, 2, 2, false],
])('%i frames are laid out in %i columns and %i rows', (frames, columns, rows, wide) => {
  expect(storyboardShape(frames)).toMatchObject({ columns, rows, wide })
})
