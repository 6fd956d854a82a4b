import { expect, test } from 'vitest'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import { createDraft, withTheme } from '../scripts/change-draft.ts'
import { slotsOf } from '../scripts/script-slots.ts'
import { EMPTY_SCRIPT_STATE, withDrafts } from '../scripts/script-state.ts'
import { initial } from '../state/wizard-state.ts'
import { usePlivanWizard } from '../state/wizard-store.ts'
import { NO_SAVED_PLAN_TEXT, parseSavedWizard, serializeWizard } from './saved-plan.ts'

const PLAN = withTheme(
  createDraft({ slug: 'mug', name: 'Mug', imageUrl: null, industry: 'kitchen' }),
  'trend',
  EMPTY_SCRIPT_STATE,
)
const [slot] = slotsOf(PLAN)
const WRITTEN = withDrafts(PLAN, EMPTY_SCRIPT_STATE, [
  { format: slot?.format ?? '', angle: '', hook: 'Hook', body: 'Body', callToAction: 'Buy' },
])
const STATE = { ...initial(), draft: PLAN, scripts: WRITTEN, touched: true }
const SAVED = JSON.parse(serializeWizard(STATE))

test('a saved plan comes back as it was, scripts included', () => {
  const read = parseSavedWizard(SAVED)
  expect(read?.scripts).toEqual(WRITTEN)
  expect(read?.draft.scripts[0]).toMatchObject({ hook: 'Hook' })
  expect(read?.draft).toMatchObject({ theme: PLAN.theme, types: PLAN.types, count: 4 })
  expect(serializeWizard({ ...STATE, touched: false })).toBe(NO_SAVED_PLAN_TEXT)
  expect(parseSavedWizard(JSON.parse(NO_SAVED_PLAN_TEXT))).toBeUndefined()
})

test('a restored plan keeps its scripts, also of a product without a price', () => {
  const product = { ...PLAN.product, price: null, currency: null, description: 'Blue' }
  useProductsStore.setState({ real: [product], status: 'ready' })
  const wizard = usePlivanWizard.getState
  const draft = { ...PLAN, product }
  const saved = parseSavedWizard(JSON.parse(serializeWizard({ ...STATE, draft })))
  if (saved) wizard().restore(saved)
  expect(wizard().draft.scripts[0]).toMatchObject({ hook: 'Hook' })
})

const withDraft = (more: object) => ({ ...SAVED, draft: { ...SAVED.draft, ...more } })

test.each([
  ['a shape that is not offered', { layout: '3:2' }],
  ['no product', { product: null }],
  ['types of another kind', { types: ['macro'] }],
])('%s is not read as a plan', (_, more) => {
  expect(parseSavedWizard(withDraft(more))).toBeUndefined()
})

test('missing and invalid fields get defaults, and older fields are carried over', () => {
  const read = parseSavedWizard(
    withDraft({ resolution: '4k', text: undefined, notes: 'Red.', musicMood: 'calm' }),
  )
  expect(read?.draft).toMatchObject({
    resolution: '1080p',
    text: { id: 'none' },
    notes: 'Red.\nMusic: calm',
  })
  const edits = { a: ['1', '2', '3'], b: ['1', '2'] }
  const unplanned = parseSavedWizard({ ...SAVED, scripts: { ...WRITTEN, plan: null, edits } })
  expect(unplanned?.scripts).toEqual({ drafts: [], plan: null, edits: { a: ['1', '2', '3'] } })
})

test('a theme that an earlier version chose automatically is dropped, unless the plan was sent', () => {
  expect(parseSavedWizard({ ...SAVED, v: 1 })?.draft.theme.label).toBe('')
  const sent = { ...SAVED, v: 1, task: { ticketId: 't' } }
  expect(parseSavedWizard(sent)?.draft.theme.id).toBe('trend')
})
