import { describe, expect, test } from 'vitest'
import { stateValueBytes } from '../../core/slots/stored-value.ts'
import { adAccountOf } from '../../testing/ad-account.ts'
import { realSuggestions } from '../engine/real-suggestions.ts'
import { parseDoneLog, serializeDoneLog, trimDoneLog } from './done-log.ts'
import { draftCandidate } from './draft-candidate.ts'
import { logEntryFor } from './entries.ts'
import { receiptFor, wontFor } from './receipts.ts'
import {
  parseMarks,
  serializeMarks,
  type SuggestionMark,
  trimMarks,
  withoutSpentChanges,
} from './suggestion-marks.ts'
import { markFor, takenIds } from './taken.ts'

const TODAY = '2026-11-12'
const noon = new Date(2026, 10, 12, 12)

/** The proposal to pause these ads. */
function leakOf(...ids: string[]) {
  const ads = ids.map((id) => ({ id, spend: 60 }))
  const [rule] = realSuggestions(adAccountOf([{ id: 's', budget: 20, ads }]), { now: noon })
  if (!rule) throw new Error('Nothing is proposed')
  return rule
}

const readBack = (mark: SuggestionMark) =>
  parseMarks(structuredClone(serializeMarks(new Map([['sg-leak', mark]]))), TODAY).get('sg-leak')

describe('marks', () => {
  test('keep the card and the change as they were shown', () => {
    const mark = markFor(leakOf('b', 'a'), { st: 'accepted', pending: true, taskIds: ['t1'] })
    expect(readBack(mark)).toEqual(mark)
    expect(mark.objects).toEqual(['a', 'b'])
  })

  test('what cannot be read is left out, and the rest stays', () => {
    const step = { id: 'a', from: 'active', to: 'paused' }
    const marks = {
      'sg-xmas': { st: 'done' },
      'sg-win': { st: 'later' },
      'sg-dup': { st: 'snoozed', snoozedUntil: TODAY },
      'sg-trim': { st: 'snoozed', snoozedUntil: '2026-11-13' },
      'sg-leak': {
        st: 'accepted',
        number: 2.5,
        movedAt: 'soon',
        objects: ['b', 4, 'a'],
        executed: [],
        view: { title: 'No verb', why: '' },
        change: { kind: 'status', steps: [step, { ...step, to: 'off' }] },
      },
    }
    const read = parseMarks({ marks }, TODAY)
    expect([...read.keys()]).toEqual(['sg-trim', 'sg-leak'])
    expect(read.get('sg-leak')).toEqual({ st: 'accepted', objects: ['a', 'b'] })
    expect(parseMarks({ marks: 'none' }, TODAY).size).toBe(0)
  })

  test('finished ones make room, the oldest first, and old ones can no longer be undone', () => {
    const rule = leakOf('a')
    const doneAt = (day: string) => markFor(rule, { st: 'done', doneAt: `${day}T10:00:00.000Z` })
    const marks = new Map([
      ['sg-win', doneAt('2026-11-11')],
      ['sg-leak', doneAt('2026-10-01')],
      ['sg-dup', markFor(rule, { st: 'dismissed' })],
    ] as const)
    const size = stateValueBytes(serializeMarks(marks))
    expect([...trimMarks(marks, size - 1).keys()]).toEqual(['sg-win', 'sg-dup'])
    expect([...trimMarks(marks, 1).keys()]).toEqual(['sg-dup'])
    const spent = withoutSpentChanges(marks, noon)
    expect([...spent].flatMap(([id, { change }]) => (change ? id : []))).toEqual([
      'sg-win',
      'sg-dup',
    ])
  })
})

describe('a proposal is taken', () => {
  const rule = leakOf('a', 'b')
  const log = parseDoneLog(null, TODAY)
  const isTaken = (fields: Parameters<typeof markFor>[1], by = rule, day = TODAY) =>
    takenIds(new Map([['sg-leak', markFor(by, fields)]]), log, [rule], day).has('sg-leak')
  const doneAt = noon.toISOString()

  const waiting = { st: 'accepted', pending: true, number: 4 } as const

  test.each([
    ['while the rest of it waits', ['a', 'b', 'c'], { ...waiting, executed: ['c'] }, true],
    ['not while another ad is proposed beside what waits', ['a'], waiting, false],
    ['not by a mark about other ads', ['c', 'd'], { st: 'dismissed' }, false],
  ] satisfies [string, string[], Parameters<typeof markFor>[1], boolean][])(
    '%s',
    (_, ads, fields, expected) => {
      expect(isTaken(fields, leakOf(...ads))).toBe(expected)
    },
  )

  test('for the day on which it was done, and for as long as it stays dismissed', () => {
    expect(isTaken({ st: 'done', doneAt })).toBe(true)
    expect(isTaken({ st: 'done', doneAt }, rule, '2026-11-13')).toBe(false)
    expect(isTaken({ st: 'dismissed' }, rule, '2026-12-24')).toBe(true)
  })

  test('if only the log contains its change, until that is undone', () => {
    const done = { by: 'you', note: '', receipt: receiptFor(rule), now: noon } as const
    const entry = logEntryFor(rule, done)
    const taken = (undone: boolean, proposal = rule) =>
      takenIds(
        new Map(),
        { done: { 'sg-leak': true }, log: [{ ...entry, undone }] },
        [proposal],
        TODAY,
      ).size
    expect([taken(false), taken(true), taken(false, leakOf('c'))]).toEqual([1, 0, 0])
  })
})

describe('the log', () => {
  const rule = leakOf('a')
  const entry = logEntryFor(rule, {
    by: 'auto',
    note: 'Within your limit',
    receipt: receiptFor(rule),
    now: noon,
  })
  const state = { ...parseDoneLog(null, TODAY), log: [entry] }

  test('is read as it was written', () => {
    expect(parseDoneLog(structuredClone(serializeDoneLog(state)), TODAY)).toEqual(state)
    expect(entry).toMatchObject({ time: '12:00', sub: expect.stringContaining('within minutes') })
  })

  test('each entry of an older version gets its own id, which is the same every time', () => {
    const old = { id: 'sg-leak', text: 'Paused', receipt: {}, time: '7:00' }
    const value = {
      log: [old, { ...old, rule: 'sg-win' }, { ...old, rule: 'sg-win' }, { id: 'x' }],
    }
    const ids = parseDoneLog(value, TODAY).log.map(({ id }) => id)
    expect(new Set(ids).size).toBe(3)
    expect(parseDoneLog({ log: value.log.slice(0, 3) }, TODAY).log.map(({ id }) => id)).toEqual(ids)
  })

  test('a pick that was put off comes back on its day, and a finished task leaves after it', () => {
    const task = { id: 'own-1', kind: 'own', task: 'Order paper' }
    const value = {
      later: { a: TODAY, b: '2026-11-13' },
      done: { 'own-1': true, 'own-2': true },
      own: [
        { ...task, tickedAt: new Date(2026, 10, 11, 23).toISOString() },
        { ...task, id: 'own-2', tickedAt: noon.toISOString() },
      ],
    }
    const { later, own, done } = parseDoneLog(value, TODAY)
    expect([Object.keys(later), own.map(({ id }) => id), Object.keys(done)]).toEqual([
      ['b'],
      ['own-2'],
      ['own-2'],
    ])
  })

  test('makes room without losing the draft of the day', () => {
    const drafted = { id: 't', day: TODAY }
    const full = parseDoneLog(
      {
        log: Array.from({ length: 60 }, (_, at) => ({ ...entry, id: `e${at}` })),
        own: [{ id: 'own-1', kind: 'own', task: 'Done' }],
        done: { 'own-1': true },
        drafted: [drafted, { ...drafted, day: '2026-11-11' }],
      },
      TODAY,
    )
    expect(trimDoneLog(full).log).toHaveLength(50)
    expect(trimDoneLog(full, 1, TODAY)).toMatchObject({
      log: [],
      own: [],
      done: {},
      drafted: [{ day: TODAY }],
    })
  })
})

test('a receipt of budgets adds them up before it lists them', () => {
  const steps = [
    { id: 's', name: 'Mugs', from: 100, to: 80 },
    { id: 't', name: 'Vases', from: 50, to: 42.5 },
  ]
  const rule = { ...leakOf('a'), change: { kind: 'budget' as const, steps }, campaignId: 'c' }
  const receipt = receiptFor(rule, { currency: 'EUR', campaignName: () => 'Ceramics' })
  expect(receipt).toMatchObject({
    title: 'Lower the daily budget of Ceramics',
    rows: [
      ['Daily budget', '€150 a day', '€122.5 a day'],
      ['Spend a week', '≈ €1,050', '≈ €858'],
      ['Mugs', '€100 a day', '€80 a day'],
      ['Vases', '€50 a day', '€42.5 a day'],
    ],
  })
  expect(wontFor(rule)[1]).toBe('You can raise it again at any time')
})

test('a draft is for the best seller without a new video, else for a product without any', () => {
  const product = (slug: string) => ({ slug, name: slug, imageUrl: null })
  const { ads } = adAccountOf([
    {
      id: 's',
      budget: 20,
      ads: [
        { id: 'vase', spend: 10, sales: 5 },
        { id: 'mug', spend: 10, sales: 4 },
      ],
    },
  ])
  const render = (name: string, daysAgo: number) => ({
    product: name,
    createdAt: new Date(noon.getTime() - daysAgo * 86_400_000).toISOString(),
  })
  const ask = (renders: ReturnType<typeof render>[], drafted: string[] = []) =>
    draftCandidate({
      ads,
      productOfAd: ({ id }) => id,
      products: ['lamp', 'vase', 'mug'].map(product),
      renders,
      drafted: drafted.map((slug) => ({ product: slug, day: '2026-11-01' })),
      now: noon,
    })?.product.slug
  expect(ask([])).toBe('vase')
  expect(ask([render('vase', 29)])).toBe('mug')
  expect(ask([render('vase', 31)], ['mug'])).toBe('vase')
  expect(ask([render('vase', 1), render('mug', 1)])).toBe('lamp')
  expect(ask([render('vase', 1), render('mug', 1), render('lamp', 90)])).toBeUndefined()
  // Key frames left unapproved for months do not count as ads.
  const frames = (daysAgo: number) => ({ ...render('lamp', daysAgo), kind: 'key_frames' as const })
  expect(ask([render('vase', 1), render('mug', 1), frames(1)])).toBeUndefined()
  expect(ask([render('vase', 1), render('mug', 1), frames(90)])).toBe('lamp')
})
