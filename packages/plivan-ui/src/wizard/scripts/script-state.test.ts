import { type Script, ScriptsRequestSchema } from '@plivan/contract/records/creative.ts'
import { expect, test, vi } from 'vitest'
import type { CreativeDraft } from '../plan/draft.ts'
import {
  createDraft,
  withCount,
  withCustomType,
  withLayout,
  withOneMore,
  withoutCustomType,
  withTheme,
  withTypeToggled,
} from './change-draft.ts'
import { scriptPlanKey, slotsOf } from './script-slots.ts'
import {
  draftScripts,
  editScriptLine,
  EMPTY_SCRIPT_STATE as NONE,
  type ScriptState,
  withDrafts,
  withOffer,
} from './script-state.ts'
import { canAskForScripts, scriptsRequest } from './scripts-request.ts'

const CANDLE = { slug: 'candle', name: 'Candle', imageUrl: null, industry: 'fragrance' }
/** A making-of, a gift reaction, two close-ups. */
const PLAN = withOneMore(withTypeToggled(createDraft(CANDLE), 'in-use', NONE), 'macro', NONE)
const [MAKING, GIFT, , LAST] = slotsOf(PLAN).map(({ key }) => key)

const script = (format: string, hook: string): Script => ({
  format,
  hook,
  angle: '',
  body: 'Body',
  callToAction: 'Buy',
})

const hooksOf = (draft: CreativeDraft, state: ScriptState) =>
  draftScripts(draft, state).map(({ hook }) => hook)

const WRITTEN = withDrafts(PLAN, NONE, [
  script('macro', 'close 1'),
  script('unknown', 'left over'),
  script('gift_reaction', 'gift'),
  script('macro', 'close 2'),
])

test('each video gets a script of its own type first, in whatever order they come', () => {
  expect(hooksOf(PLAN, WRITTEN)).toEqual(['left over', 'gift', 'close 1', 'close 2'])
})

test('a new theme or count needs new scripts, another shape does not', () => {
  const key = scriptPlanKey(PLAN)
  expect(scriptPlanKey(withLayout({ ...PLAN, notes: 'Red' }, '1:1'))).toBe(key)
  expect(scriptPlanKey(withCount(PLAN, 5, NONE))).not.toBe(key)
  const edited = editScriptLine(PLAN, WRITTEN, GIFT ?? '', 0, 'my\nown')
  expect(hooksOf(withTheme(PLAN, 'xmas', edited), edited)).toEqual(['', 'my own', '', ''])
})

test('rewriting one script leaves the others unchanged', () => {
  const edited = editScriptLine(PLAN, WRITTEN, LAST ?? '', 0, 'mine')
  const again = withDrafts(PLAN, edited, [script('making_of', 'new')], [MAKING ?? ''])
  expect(hooksOf(PLAN, again)).toEqual(['new', 'gift', 'close 1', 'mine'])
  const whole = withDrafts(PLAN, again, [], undefined, true)
  expect(hooksOf(PLAN, whole)).toEqual(['', '', '', 'mine'])
  expect(withDrafts(PLAN, again, []).edits).toEqual({})
})

test('edited scripts return with their video, and are not used for another custom type', () => {
  const plan = withCustomType(PLAN, 'A dog steals it', WRITTEN)
  const own = slotsOf(plan).at(-1)?.key ?? ''
  const edited = [GIFT ?? '', own].reduce(
    (state, key) => editScriptLine(plan, state, key, 0, 'mine'),
    WRITTEN,
  )
  const without = withoutCustomType(withTypeToggled(plan, 'gift-reaction', edited), edited)
  // The other scripts are written again in the meantime.
  const state = withDrafts(without, edited, [], undefined, true)
  const again = withTypeToggled(without, 'gift-reaction', state)
  const rows = draftScripts(withCustomType(again, 'A cat sleeps on it', state), state)
  expect(rows.filter(({ hook }) => hook).map(({ label }) => label)).toEqual(['Gift reaction'])
})

test.each([
  [{}, { name: 'Soy candle' }, 'Candle. Made with care.', 'Soy candle. Made with care.'],
  [{}, { price: 2800 }, 'Candle. Made with care.', 'Candle, $28. Made with care.'],
  [{}, { price: 2800 }, 'I love my Candle.', 'I love my Candle.'],
  [{ price: 2800 }, {}, 'Candle, $28, until Sunday', 'Candle, until Sunday'],
  [{ name: 'My product 2' }, {}, 'Made for you. Now in the shop.', 'Candle. Now in the shop.'],
])(
  'when the product changes from %j to %j, the edited line “%s” becomes “%s”',
  (before, now, line, told) => {
    const product = { ...CANDLE, currency: 'USD' }
    const edits = withOffer(
      { video: ['', '', line] },
      { ...product, ...before },
      { ...product, ...now },
    )
    expect(edits.video?.[2]).toBe(told)
  },
)

test('the service is asked for what the plan needs', () => {
  vi.setSystemTime(new Date(2026, 2, 1))
  const themed = withTheme(PLAN, 'xmas', WRITTEN)
  const body = scriptsRequest(themed, NONE)
  expect(ScriptsRequestSchema.safeParse(body).success).toBe(true)
  expect(body).toMatchObject({
    formats: ['making_of', 'gift_reaction', 'macro', 'macro'],
    sounds: ['talk', 'talk', 'none', 'none'],
    count: 4,
    seconds: 15,
    theme: 'Christmas',
    orderBy: 'Dec 13',
    industry: 'Home fragrance',
  })
  expect(body).not.toHaveProperty('previous')

  const one = scriptsRequest(PLAN, WRITTEN, { keys: [GIFT ?? ''] })
  expect(one).toMatchObject({ formats: ['gift_reaction'], previous: [{ hook: 'gift' }] })
  expect(one.instruction).toBeTruthy()
  const blank = editScriptLine(PLAN, WRITTEN, GIFT ?? '', 0, ' ')
  expect(scriptsRequest(PLAN, blank, { keys: [GIFT ?? ''] })).not.toHaveProperty('instruction')
})

test('nine scripts are too many to ask for', () => {
  const types = PLAN.types.map((row) => ({ ...row, n: row.id === 'macro' ? 9 : 0 }))
  expect(canAskForScripts(draftScripts({ ...PLAN, types }))).toBe(false)
  expect(canAskForScripts(draftScripts(PLAN))).toBe(true)
})
