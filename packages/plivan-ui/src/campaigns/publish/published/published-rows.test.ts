import { expect, test } from 'vitest'
import { DAY } from '../../../lib/times.ts'
import type { PublishedAd } from '../../state/publish-batches.ts'
import { publishedLine, publishedRows, stillNew } from './published-rows.ts'

const AT = '2026-03-02T09:00:00Z'
const adOf = (id: string, status: PublishedAd['status'], live?: true): PublishedAd => ({
  id,
  creativeId: '',
  name: id,
  status,
  at: AT,
  live,
  ...(status === 'done' && { adId: `ad-${id}` }),
})
const batchOf = (id: string, ...ads: PublishedAd[]) => ({
  id,
  adsetId: 's',
  campaignId: 'c',
  at: AT,
  ads,
})

const NONE = { ads: [], events: [] }

test('the newest ad comes first', () => {
  const rows = publishedRows(
    [
      batchOf('new', adOf('c', 'done', true), adOf('d', 'failed')),
      batchOf('old', adOf('a', 'done')),
    ],
    NONE,
  )
  expect(rows.map(({ key, live }) => [key, live])).toEqual([
    ['new:d', false],
    ['new:c', true],
    ['old:a', false],
  ])
})

test('an ad is new until it has run for a day, and one that was never turned on stays', () => {
  const at = new Date(Date.parse(AT) + 3 * DAY).toISOString()
  const on = { adId: 'ad-a', on: true, at, you: true }
  const batches = [batchOf('b', adOf('a', 'done'), adOf('b', 'done'), adOf('c', 'failed'))]
  const rows = publishedRows(batches, { ads: [], events: [on] })
  const keysAfter = (days: number) =>
    stillNew(rows, Date.parse(AT) + days * DAY).map(({ key }) => key)
  expect([keysAfter(3.5), keysAfter(5)]).toEqual([
    ['b:c', 'b:b', 'b:a'],
    ['b:c', 'b:b'],
  ])
})

test('an ad that was paused after it ran is not offered like a new one', () => {
  const off = { adId: 'ad-a', on: false, at: AT, you: false }
  const rows = publishedRows([batchOf('b', adOf('a', 'done'), adOf('b', 'done'))], {
    ads: [],
    events: [off],
  })
  expect(rows.map(({ key, hasRun }) => [key, hasRun])).toEqual([
    ['b:b', false],
    ['b:a', true],
  ])
  expect(publishedLine(rows)).toBe('2 ads published. 0 on, 2 paused.')
})

test.each<[line: string, states: string]>([
  ['1 ad published (paused). Turn it on below.', 'd'],
  ['3 ads published. 1 on, 2 paused. 1 could not be published.', 'Dddf'],
  ['All 2 are on. Meta applies it within minutes.', 'DD'],
  ['It is on. Meta applies it within minutes. 1 still publishing.', 'Dp'],
  ['Publishing 2 ads. A video can take a minute or two.', 'pp'],
  ['1 ad could not be published. See why below.', 'f'],
  ['', ''],
])('%s', (line, states) => {
  const STATES: Record<string, PublishedAd['status']> = { p: 'publishing', f: 'failed' }
  const ads = states
    .split('')
    .map((state, at) => adOf(`${at}`, STATES[state] ?? 'done', state === 'D' || undefined))
  expect(publishedLine(publishedRows([batchOf('b', ...ads)], NONE))).toBe(line)
})
