import type { Variant } from '@plivan/contract/records/variant.ts'
import { expect, test } from 'vitest'
import { cardOf, snapshotOf } from '../../../testing/records.ts'
import { planOf, runOf, variantOf } from '../../../testing/ticket-parts.ts'
import { foldVariants } from '../../../work/results/fold-variants.ts'
import { ticketFrames } from '../../../work/results/frames.ts'
import { reviewCards, variantGroup } from '../../../work/results/review-step.ts'
import { socialVideoLinkOf } from '../messages/social-link.ts'
import { deliveredVideo } from './delivered-video.ts'
import { scriptMatch } from './script-match.ts'
import { noteBehind } from './variant-notes.ts'
import { earlierRenders } from './variant-renders.ts'

const at = (hour: number) => `2026-03-02T0${hour}:00:00Z`
const version = (step: string, number: number) => ({
  step,
  version: number,
  concept: null,
  url: `https://a.example/${step}-${number}`,
  at: at(1),
})
const note = (step: string, number: number) => ({
  step,
  version: number,
  message: 'Darker',
  at: at(1),
})

test('a result that is made again continues the version numbers of the earlier one', () => {
  const first = variantOf('first', {
    name: 'A',
    version: 2,
    createdAt: at(1),
    updatedAt: at(2),
    history: [version('keyframes', 1), version('video', 3)],
  })
  const other = variantOf('other', { name: 'B' })
  const again = variantOf('again', {
    name: 'A',
    createdAt: at(3),
    feedback: [note('video', 1), note('keyframes', 1)],
  })
  const [b, card] = foldVariants([first, other, again])
  expect(b).toBe(other)
  expect(card).toMatchObject({ id: 'again', version: 4 })
  expect(card?.history.map((entry) => [entry.step, entry.version])).toEqual([
    ['keyframes', 1],
    ['video', 3],
    ['video', 2],
  ])
  expect(card?.feedback.map((round) => round.version)).toEqual([4, 1])
  expect(card && noteBehind(card, 'video', 5)).toBe('Darker')
  expect(card && noteBehind(card, 'video', 5, null)).toBeNull()
})

test('only the results of the last step are shown, and those under review', () => {
  const variants = [variantOf('frame', { step: 'keyframes' }), variantOf('clip', { step: 'video' })]
  const idsAt = (execution = runOf('running')) =>
    reviewCards({ execution, variants }).cards.map(({ id }) => id)
  expect(idsAt()).toEqual(['clip'])
  expect(idsAt(runOf('waiting_review', { gate: 'keyframes' }))).toEqual(['frame', 'clip'])
})

test.each([
  ['pending', 'running', 'review'],
  ['declined', 'running', 'generating'],
  ['declined', 'waiting_review', 'review'],
  ['approved', 'waiting_review', 'done'],
  ['approved', 'running', 'done'],
  ['rendering', 'cancelled', 'done'],
] as const)('a %s video of a %s run is grouped under "%s"', (status, run, group) => {
  expect(variantGroup({ status, step: 'video' }, runOf(run))).toBe(group)
})

test('approved key frames are listed as being made, because their video follows', () => {
  expect(variantGroup({ status: 'approved', step: 'keyframes' }, runOf('running'))).toBe(
    'generating',
  )
})

test('the key frames of a video are its earlier renders, each shown once', () => {
  const frame = (index: number, name: string) => ({
    index,
    role: 'detail' as const,
    url: `https://a.example/${name}`,
  })
  const card = variantOf('a', {
    url: 'https://a.example/clip',
    history: [version('keyframes', 1)],
    keyframes: [frame(1, 'keyframes-1'), frame(2, 'new')],
  })
  expect(earlierRenders(card).map(({ url }) => url)).toEqual([
    'https://a.example/keyframes-1',
    'https://a.example/new',
  ])
})

test('of two results with the same name only the later one counts, even if it has failed', () => {
  const frames = (status: Variant['status']) =>
    ticketFrames(
      cardOf('a', {
        variants: [
          variantOf('late', {
            name: 'A',
            createdAt: at(3),
            status,
            keyframeUrl: 'https://a.example/f',
          }),
          variantOf('early', { name: 'A', createdAt: at(1) }),
        ],
      }),
      'video',
    )
  expect(frames('pending')).toMatchObject([
    { id: 'late', picture: 'https://a.example/f', clip: null },
  ])
  expect(frames('failed')).toEqual([])
})

test('a video can be changed by message if it is the only one of an approved plan', () => {
  const video = variantOf('v', { status: 'approved', url: 'https://a.example/v' })
  const delivered = (variants: Variant[], plans = [planOf({ status: 'approved' })]) =>
    deliveredVideo({
      ...snapshotOf('a'),
      ticket: cardOf('a', { execution: runOf('done'), variants }),
      plans,
    })
  expect(delivered([video])).toBe(video)
  expect(delivered([video, { ...video, id: 'w' }])).toBeNull()
  expect(delivered([video], [planOf()])).toBeNull()
})

test.each([
  ['One mug. Two hands, no talking!', 'one mug two hands no talking', 'match'],
  ['One mug, two hands', 'One lamp in the dark', 'mismatch'],
  ['One mug', '', 'silent'],
  ['One mug', null, null],
  ['', 'One mug', null],
])('comparing the script %j with the spoken words %j gives %s', (script, heard, match) => {
  expect(scriptMatch(script, heard)).toBe(match)
})

test.each([
  [
    'https://WWW.Instagram.com/fern.ember/reel/C4xYz12/?igsh=1',
    'https://www.instagram.com/reel/C4xYz12/',
  ],
  [' http://instagram.com/tv/C4xYz12 ', 'https://www.instagram.com/p/C4xYz12/'],
  ['https://instagram.com/p/C4xY', undefined],
  ['https://instagram.com/p/C4xYz12/more', undefined],
  ['https://instagram.example/p/C4xYz12', undefined],
  ['ftp://instagram.com/p/C4xYz12', undefined],
  ['a mug', undefined],
])('the Instagram address in the pasted text "%s" is %s', (text, address) => {
  expect(socialVideoLinkOf(text)?.canonicalUrl).toBe(address)
})
