import type { Plan, PlanReference, PlanStep } from '@plivan/contract/records/plan.ts'
import { expect, test } from 'vitest'
import { messageOf, planOf } from '../../testing/ticket-parts.ts'
import { brandAdWords } from '../entry/brand-ad-words.ts'
import { planCost, planCostWhat, type Price } from '../model/plans/plan-cost.ts'
import { approvalFacts, approvalKind, gateFacts } from './approval-facts.ts'
import { approvalSentence } from './approval-words.ts'
import { changeSaid } from './change-said.ts'
import { madeLikeLines } from './made-like.ts'
import { planPeople, planProductNames } from './plan-subjects.ts'
import { stepKindTag } from './plan-words.ts'

const paid = (args: PlanStep['args'], label = 'Make them'): PlanStep => ({
  skill: 'run_ad_pipeline',
  label,
  cost: 'paid',
  args,
})
const plan = (...planSteps: PlanStep[]): Plan =>
  planOf({ planSteps, steps: planSteps.map(({ label }) => label) })

const price: Price = (kind, count, seconds) =>
  count * (kind === 'image' ? 90 : (seconds ?? 15) * 10)
const videos = { media: 'video', count: 2, duration_sec: 15 }

test.each<[string, PlanStep[], string, string, string]>([
  [
    'each product gets its videos',
    [paid({ ...videos, products: ['A', 'B'], new_product_links: ['https://c.example'] })],
    '6 videos',
    'video',
    '6 videos · 15 s each · 150 credits a video',
  ],
  [
    'the label tells the count',
    [
      paid({}, 'Make 3 short videos'),
      paid({}, 'Make 2 video ads'),
      paid({}, 'Make 4 video variations'),
    ],
    '9 videos',
    'video',
    '9 videos · 150 credits a video',
  ],
  [
    'the label tells the count before the shape',
    [paid({}, 'Make 3 9:16 videos')],
    '3 videos',
    'video',
    '3 videos · 150 credits a video',
  ],
  [
    'a length in the label is no count',
    [paid({}, 'Make a 15 to 20 second video')],
    '1 video',
    'video',
    '1 video · 20 s · 200 credits a video',
  ],
  [
    'neither is one in another language',
    [paid({}, 'Ein 30 Sekunden Video')],
    '1 video',
    'video',
    '1 video · 30 s · 300 credits a video',
  ],
  [
    'neither is a year, nor a name',
    [paid({}, 'Make the Christmas 2026 video'), paid({}, 'Make the No. 9 video')],
    '2 videos',
    'video',
    '2 videos · 150 credits a video',
  ],
  [
    'neither is a shape, nor what the video is made from',
    [paid({ media: 'video', video: { duration_sec: 30 } }, 'Turn 3 photos into a 9:16 video')],
    '1 video',
    'video',
    '1 video · 30 s · 300 credits a video',
  ],
  [
    'videos of two lengths have no price in common',
    [paid(videos), paid({ ...videos, duration_sec: 30 }), paid({ media: 'image', n: 4 })],
    '4 videos and 4 images',
    'both',
    '4 videos · 4 pictures · 90 credits a picture',
  ],
  ['a paid step may tell nothing of what it makes', [paid({}, 'Think')], '', 'plan', ''],
])('%s', (_, steps, what, kind, facts) => {
  const cost = planCost(plan(...steps))
  expect(cost.spends).toBe(true)
  expect(planCostWhat(cost)).toBe(what)
  expect(approvalKind(cost)).toBe(kind)
  expect(
    approvalFacts(cost, price)
      .map(({ text }) => text)
      .join(' · '),
  ).toBe(facts)
})

test('approving results that wait for a review costs no more credits', () => {
  expect(gateFacts(2, planCost(plan(paid(videos)))).map(({ key }) => key)).toEqual([
    'videos',
    'seconds',
    'no-new-credits',
  ])
})

const reference = (subject: string, more: Partial<PlanReference> = {}): PlanReference => ({
  for: subject,
  adId: 'ad',
  brand: 'Moss',
  format: null,
  hook: null,
  daysRunning: 0,
  versions: 0,
  take: [],
  source: 'planner',
  ...more,
})

test('a plan lists which ad or clip each of its videos follows', () => {
  const made = plan(
    paid({ ...videos, copy_from_ads: ['x'] }),
    paid({ media: 'video', follow_from_attachments: ['slow.mp4', { name: 'fast.mp4' }] }),
    paid({ ...videos, mode: 'invent_new' }),
    paid({ media: 'video' }),
  )
  const references = [
    reference('the music'),
    reference('video:1', { versions: 2 }),
    reference('video:1', { brand: 'Nora', format: 'unboxing', source: 'run', daysRunning: 41 }),
  ]
  const lines = (undecided?: boolean) =>
    madeLikeLines({ ...made, references }, undecided).map(({ who, text }) => `${who}: ${text}`)
  expect(lines()).toEqual([
    "Video 1: Nora's unboxing ad · running for 41 days",
    'Video 3: follows your slow.mp4, fast.mp4',
    'Video 4: a new idea',
    'Video 5: a new idea',
    "the music: Moss' ad · running for 0 days",
  ])
  expect(lines(true)).toHaveLength(6)
})

test.each([
  [['Nora', ' ', ' “Wait for it” '], 'Nora\'s ad: "Wait for it"'],
  [['Moss', undefined, '""'], "Moss' ad"],
] as const)(
  'an ad with the brand, format and first words %j is called %s',
  ([brand, format, hook], words) => {
    expect(brandAdWords(brand, format, hook)).toBe(words)
  },
)

test('a plan lists each of its products and presenters once', () => {
  const made = plan(
    paid({
      products: ['Vase', 'vase '],
      product: 'Mug',
      cast: [{ presenter: 'ada' }, { presenter: 'x' }],
    }),
    paid({ new_products: [{ saved_product: 'Lamp', name: 'lamp-2' }, { name: 'MUG' }] }),
  )
  expect(planProductNames(made)).toEqual(['Vase', 'Mug', 'Lamp'])
  const question = { text: '', options: [{ id: 'ada', label: 'Ada' }], allowFreeText: true }
  expect(planPeople(made, [messageOf('q', { question })])).toEqual([{ id: 'ada', label: 'Ada' }])
})

test.each([
  [{ ...videos, products: ['Hearth candle'] }, 'Make 2 videos of the Hearth candle', '2 videos'],
  [{ ...videos, products: ['your product'] }, 'Make 2 videos of your product', '2 videos'],
  [{ ...videos, products: ['A', 'B'] }, 'Make 4 videos of 2 products', '4 videos'],
  [{ media: 'image', count: 2.7 }, 'Make 1 image', '2 pictures'],
])('a plan for %j is summed up as "%s"', (args, sentence, tag) => {
  const made = plan(paid(args))
  expect(approvalSentence(made)).toBe(sentence)
  expect(stepKindTag(made, 0)).toBe(tag)
  expect(stepKindTag({ ...made, steps: [] }, 0)).toBeNull()
})

test.each([
  ['The light becomes warm and low.', ['The light becomes ', 'warm and low', '.']],
  ['A slower video', ['A slower video', null, '']],
])('the new value in %j is emphasised', (changes, [lead, value, tail]) => {
  const said = changeSaid({ changes, keeps: ' ', items: [] })
  expect(said).toEqual({ lead, value, tail, keeps: null })
})
