import type { ExecutionVideo } from '@plivan/contract/records/execution.ts'
import { expect, test } from 'vitest'
import { cardOf } from '../../testing/records.ts'
import { runOf } from '../../testing/ticket-parts.ts'
import { foldRemakes } from '../reading/fold-remakes.ts'
import type { JobRow, JobState } from '../reading/job-rows.ts'
import { videoReasonLine } from './video-failure.ts'
import { overviewSubtitle, overviewTitle, videosDoneText } from './video-overview.ts'
import { videoTally } from './video-tally.ts'

const videoOf = (index: number, more: Partial<ExecutionVideo> = {}): ExecutionVideo => ({
  index,
  state: 'made',
  name: `Video ${index}`,
  media: 'video',
  ticketRemoteId: 'first',
  ...more,
})
const notMade = (index: number, reasonCode: ExecutionVideo['reasonCode'], hour: number) =>
  videoOf(index, { state: 'not_made', reasonCode, at: `2026-03-02T${hour}:20:00Z` })

test('a run says what happened to each video, and why some were not made', () => {
  const videos = [
    notMade(3, 'not_enough_credits', 15),
    videoOf(1),
    notMade(2, 'skipped', 14),
    videoOf(4, { state: 'making' }),
  ]
  const tally = videoTally(runOf('running', { videos, videosPlanned: 3 }))
  expect(tally).toMatchObject({ planned: 4, made: 1, notMade: 2, making: 1, waiting: 0 })
  expect(tally?.videos.map(({ index }) => index)).toEqual([1, 2, 3, 4])
  expect(tally?.stop).toEqual({ at: '2026-03-02T14:20:00Z', reason: 'other', creditsShort: true })
  expect(tally && overviewTitle(tally)).toBe(
    '4 videos asked for · 1 made · 2 not made · 1 being made',
  )
  expect(tally && overviewSubtitle(tally, 1, 'UTC')).toBe('You asked for 4 · 2 stopped at 14:20')
})

test.each([
  [undefined, 4, null],
  [[], 0, null],
  [[], 4, '0 of 4 videos made'],
  [[videoOf(1), videoOf(2, { media: 'image' })], null, '2 files made'],
])('%j of %j planned read "%s"', (videos, videosPlanned, text) => {
  expect(videosDoneText({ videos, videosPlanned })).toBe(text)
})

test.each<[Partial<ExecutionVideo>, string]>([
  [{ reasonCode: 'skipped', creditsReturned: 3 }, 'Skipped'],
  [{ reasonCode: 'paused', creditsReturned: 0 }, 'Paused'],
  [{ reasonCode: 'paused', creditsReturned: 3 }, 'Paused · 3 credits back'],
  [{ reasonCode: 'page_blocked', creditsReturned: 0 }, 'Page not readable · nothing to refund'],
  [
    { reasonCode: 'not_enough_credits' },
    'Not enough credits: 80 needed, 5 left · nothing to refund',
  ],
])('a video that was not made for %j says "%s"', (more, line) => {
  const run = { creditsNeeded: 80, creditsLeft: 5 }
  const hasRunReason = more.reasonCode === 'not_enough_credits'
  expect(videoReasonLine(videoOf(1, more), hasRunReason ? run : undefined)).toBe(line)
})

const rowOf = (remoteId: string, index: number, state: JobState, remakeOf?: string): JobRow => ({
  job: { remoteId, index, label: '', remakeOf },
  ticket: cardOf(remoteId),
  state,
})

test.each<[string, JobRow[], ExecutionVideo[], [string, JobState][]]>([
  [
    'a remake that still runs',
    [rowOf('first', 1, 'failed'), rowOf('again', 2, 'executing', 'first')],
    [notMade(1, null, 9)],
    [['again', 'executing']],
  ],
  [
    'the first job, while it owes a video that no remake makes',
    [rowOf('first', 1, 'failed'), rowOf('again', 2, 'done', 'first')],
    [notMade(1, null, 9)],
    [['first', 'failed']],
  ],
  [
    'a remake that made all that was missing',
    [rowOf('first', 1, 'failed'), rowOf('again', 2, 'done', 'first')],
    [videoOf(1, { ticketRemoteId: 'again' })],
    [['again', 'done']],
  ],
  [
    'a remake whose first job is not here',
    [rowOf('other', 1, 'done'), rowOf('again', 2, 'done', 'gone')],
    [],
    [
      ['other', 'done'],
      ['again', 'done'],
    ],
  ],
])('a piece of work is represented by %s', (_what, rows, videos, told) => {
  expect(foldRemakes(rows, videos).map(({ ticket, state }) => [ticket?.id, state])).toEqual(told)
})
