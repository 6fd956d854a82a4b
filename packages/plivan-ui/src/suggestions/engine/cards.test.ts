import { expect, test } from 'vitest'
import { adAccountOf, type ShortAd } from '../../testing/ad-account.ts'
import { invertChange, type SuggestionChange } from './change.ts'
import { realSuggestions } from './real-suggestions.ts'

const now = new Date('2026-11-12T12:00:00Z')
const cardsOf = (ads: readonly ShortAd[], budget = 20, more: readonly ShortAd[] = []) =>
  realSuggestions(
    adAccountOf([
      { id: 's', budget, ads },
      { id: 't', budget, ads: more },
    ]),
    { now },
  )

const seller = { id: 'off', on: false, spend: 90, sales: 9 }

test('a single losing ad is named, with the reason', () => {
  const [rule] = cardsOf([{ id: 'dear', spend: 64 }])
  expect(rule).toMatchObject({
    id: 'sg-leak',
    view: {
      title: 'Pause “The dear”: it loses money',
      why: 'It spent through the $50 learning window with no sale: $64 spent for 0 sales over its lifetime',
      num: '$64',
      numSub: 'spent over their lifetime · no sale',
      verb: 'Pause it',
      done: 'Paused The dear. Meta applies it within minutes.',
    },
    change: { kind: 'status', steps: [{ id: 'dear', from: 'active', to: 'paused' }] },
  })
})

test('three losing ads share a card, which adds up what they cost', () => {
  const [rule] = cardsOf([
    { id: 'a', spend: 60 },
    { id: 'b', spend: 70.5 },
    { id: 'c', spend: 90, sales: 3, basket: 50 },
  ])
  expect(rule?.view).toMatchObject({
    title: 'Pause the 3 ads that lose money',
    why: 'These 3 live ads earned a verdict: 2 spent through the $50 learning window with no sale; 1 cost more than $28 a sale',
    num: '0.68x',
    stats: [
      ['$220.5', 'spent over their lifetime'],
      ['$150', 'came back in sales'],
      ['3', 'sales'],
    ],
    verb: 'Pause all 3',
  })
})

test('ads that are turned on together run on the budgets of all their ad sets', () => {
  const [rule] = cardsOf([seller], 8, [{ ...seller, id: 'too', creative: null }])
  expect(rule).toMatchObject({
    id: 'sg-win',
    view: {
      title: 'Turn 2 ads back on',
      verb: 'Turn on all',
      done: expect.stringContaining('3 days'),
    },
    subject: { kind: 'campaign', on: true, creative: false, daily: 16 },
  })
})

test('ad sets that share a budget lower it in one step', () => {
  const fading = (id: string) => ({ id, spend: 400, sales: 10, basket: 100 })
  const tree = adAccountOf(
    [
      { id: 's', budget: null, ads: [fading('a')] },
      { id: 't', budget: null, ads: [fading('b')] },
      // Only two of the eight ads that sell well count as winners.
      {
        id: 'u',
        budget: 20,
        campaign: 'other',
        ads: ['1', '2', '3', '4', '5', '6'].map((id) => ({ id, spend: 100, sales: 10 })),
      },
    ],
    { budgets: { c: 2200 } },
  )
  const [rule] = realSuggestions(tree, { now })
  expect(rule).toMatchObject({
    id: 'sg-budget',
    campaignId: 'c',
    view: { title: 'Lower 2 budgets', num: '$2,200 → $1,998', verb: 'Lower to $1,998' },
    change: { kind: 'budget', steps: [{ id: 'c', from: 2200, to: 1998 }] },
    subject: { kind: 'budget', from: 2200, to: 1998 },
  })
  expect(rule?.view.items).toMatchObject([{ id: 'c' }, { id: 'c' }])
  expect(rule?.view.stats[1]).toEqual(['≈ $1,414', 'less a week'])
})

test('a change can be reversed step by step, a copy cannot', () => {
  const budget: SuggestionChange = {
    kind: 'budget',
    steps: [{ id: 's', name: 'S', from: 20, to: 15 }],
  }
  expect(invertChange(budget)).toMatchObject({ steps: [{ id: 's', from: 15, to: 20 }] })
  const copy: SuggestionChange = {
    kind: 'copy',
    steps: [{ id: 'a', name: 'A', adsetId: 's', copyName: 'B' }],
  }
  expect(invertChange(copy)).toEqual(copy)
})
