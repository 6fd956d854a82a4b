import { expect, test } from 'vitest'
import type { CreativeProduct } from '../../brands/entry/creative-product.ts'
import { industryAiRanking, industryVideoTypes } from '../entry/industry-types.ts'
import { AI_PICK_TYPE, type CreativeDraft, CUSTOM_TYPE } from '../plan/draft.ts'
import { MAX_COUNT } from '../plan/options.ts'
import { orderByLabel } from '../plan/theme-days.ts'
import { countsOf, typesForProduct } from '../plan/type-rows.ts'
import {
  createDraft,
  withCount,
  withCustomType,
  withIndustry,
  withKind,
  withOneFewer,
  withOneMore,
  withoutOwnWords,
  withProduct,
  withTypeToggled,
} from './change-draft.ts'
import { EMPTY_SCRIPT_STATE as NO_SCRIPTS } from './script-state.ts'

const productOf = (slug: string, more: Partial<CreativeProduct> = {}): CreativeProduct => ({
  slug,
  name: slug,
  imageUrl: null,
  ...more,
})
const CANDLE = productOf('candle', { industry: 'fragrance' })

/** The counts of the chosen types. */
const chosen = ({ types }: Pick<CreativeDraft, 'types'>) =>
  Object.fromEntries(Object.entries(countsOf(types)).filter(([, n]) => n > 0))

test.each<[string, boolean, Record<string, number>, object]>([
  ['the service’s pick takes what is missing', true, { macro: 1 }, { [AI_PICK_TYPE]: 3, macro: 1 }],
  [
    'else one goes to the first type, and the rest to the largest',
    false,
    { macro: 1 },
    { 'gift-reaction': 1, macro: 3 },
  ],
  ['or to the second when there is none', false, {}, { 'gift-reaction': 1, macro: 3 }],
])('%s', (_, aiPick, counts, expected) => {
  const types = typesForProduct({ product: CANDLE, kind: 'video', aiPick, counts, count: 4 })
  expect(chosen({ types })).toEqual(expected)
})

test('the largest type grows and shrinks with the plan, within the limits', () => {
  const plan = withOneMore(createDraft(CANDLE), 'macro', NO_SCRIPTS)
  expect([plan.count, chosen(plan)]).toEqual([4, { macro: 2, 'gift-reaction': 1, 'in-use': 1 }])
  const full = withCount(plan, 99, NO_SCRIPTS)
  expect([full.count, chosen(full)]).toEqual([8, { macro: 6, 'gift-reaction': 1, 'in-use': 1 }])
  expect(withCount(full, 0, NO_SCRIPTS).count).toBe(1)
})

test('a type that is switched off leaves a gap, which the next one fills', () => {
  const off = withTypeToggled(createDraft(CANDLE), 'macro', NO_SCRIPTS)
  expect([off.count, chosen(off)]).toEqual([4, { 'ai-pick': 1, 'gift-reaction': 1, 'in-use': 1 }])
  const filled = withCustomType(off, ` ${'A dog steals it'.padEnd(60, '!')} `, NO_SCRIPTS)
  expect([filled.count, filled.types.at(-1)]).toEqual([
    4,
    { id: CUSTOM_TYPE, label: 'A dog steals it'.padEnd(40, '!'), n: 1 },
  ])
  expect(withCustomType(off, '  ', NO_SCRIPTS)).toBe(off)
  expect(withOneFewer(filled, CUSTOM_TYPE, NO_SCRIPTS).count).toBe(3)
})

test('the only type can grow beyond the largest plan', () => {
  const types = createDraft(CANDLE).types.map((row) => ({ ...row, n: row.id === 'macro' ? 8 : 0 }))
  const all = { ...createDraft(CANDLE), count: MAX_COUNT, types }
  const more = withOneMore(all, 'macro', NO_SCRIPTS)
  expect([more.count, chosen(more)]).toEqual([MAX_COUNT, { macro: 9 }])
})

test('changing the product keeps the counts of the types that both products offer', () => {
  const plan = withCustomType(createDraft(CANDLE), 'A dog steals it', NO_SCRIPTS)
  const pan = productOf('pan', { industry: 'kitchen' })
  const moved = withProduct(withoutOwnWords(plan, NO_SCRIPTS), pan, NO_SCRIPTS)
  expect(moved.types.map(({ id }) => id)).toEqual([
    'ai-pick',
    'live-demo',
    'in-use',
    'macro',
    'gift-reaction',
  ])
  expect(Object.values(chosen(moved)).reduce((sum, n) => sum + n)).toBe(4)
  expect(withIndustry(moved, ' kitchen ', NO_SCRIPTS)).toBe(moved)
  expect(withIndustry(moved, '', NO_SCRIPTS).product).not.toHaveProperty('industry')
})

test('pictures have types and a shape of their own', () => {
  const pictures = withKind(createDraft(CANDLE), 'image', NO_SCRIPTS)
  expect(pictures).toMatchObject({ count: 4, layout: '4:5', scripts: [] })
  expect(chosen(pictures)).toEqual({ studio: 1, room: 1, close: 1, gift: 1 })
  expect(withKind(pictures, 'image', NO_SCRIPTS)).toBe(pictures)
})

test('an industry leads with what won there, and never offers what it avoids', () => {
  expect(industryVideoTypes('fragrance')).toEqual(['gift-reaction', 'macro', 'in-use', 'hold-talk'])
  expect(industryVideoTypes('constructor')).toEqual(industryVideoTypes(undefined))
  expect(industryAiRanking('supplements')).not.toContain('before-after')
  expect(industryAiRanking('no such')).toEqual([])
})

test.each([
  ['xmas', '2026-01-05', 'Dec 13'],
  ['xmas', '2026-12-01', 'Dec 13'],
  ['xmas', '2026-12-13', 'Dec 13'],
  // A customer who buys for this year's Christmas must not be given next year's date.
  ['xmas', '2026-12-25', undefined],
  ['xmas', '2026-12-26', 'Dec 13, 2027'],
  ['mothers', '2026-03-01', 'Apr 28'],
  ['black-friday', '2026-03-01', 'Nov 15'],
  ['black-friday', '2026-11-16', undefined],
  ['valentines', '2026-11-16', 'Feb 2'],
  ['trend', '2026-03-01', undefined],
])('the last day to order for %s, seen from %s, is %s', (id, today, day) => {
  expect(orderByLabel({ id, label: id }, new Date(`${today}T15:00`))).toBe(day)
})
