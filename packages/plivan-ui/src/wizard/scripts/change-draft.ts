import type { CreativeProduct } from '../../brands/entry/creative-product.ts'
import {
  type CreativeDraft,
  type CreativeKind,
  CUSTOM_TYPE,
  DEFAULT_TEXT,
  type DraftText,
  NO_PRODUCT,
  NO_THEME,
  ownWords,
} from '../plan/draft.ts'
import {
  CREATIVE_THEMES,
  DEFAULT_LENGTH,
  DEFAULT_RESOLUTION,
  defaultLayout,
  MAX_COUNT,
  MIN_COUNT,
  PLIVAN_DEFAULTS,
} from '../plan/options.ts'
import {
  addOne,
  countsOf,
  customTypeOf,
  largest,
  sumTypes,
  typesForProduct,
  changeTypeCount,
} from '../plan/type-rows.ts'
import { EMPTY_SCRIPT_STATE, type ScriptState, withScripts } from './script-state.ts'

export function createDraft(product: CreativeProduct = NO_PRODUCT): CreativeDraft {
  const kind = 'video'
  const counts = PLIVAN_DEFAULTS[kind]
  const count = withinLimits(countIn(counts))
  const draft: CreativeDraft = {
    product,
    kind,
    count,
    types: typesForProduct({ product, kind, aiPick: true, counts, count }),
    aiPick: true,
    theme: NO_THEME,
    scripts: [],
    length: DEFAULT_LENGTH,
    layout: defaultLayout(kind),
    resolution: DEFAULT_RESOLUTION,
    text: DEFAULT_TEXT,
    notes: '',
  }
  return withScripts(draft, EMPTY_SCRIPT_STATE)
}

const countIn = (counts: Readonly<Record<string, number>>) =>
  Object.values(counts).reduce((sum, n) => sum + Math.max(n, 0), 0)

const withinLimits = (count: number) => Math.min(Math.max(count, MIN_COUNT), MAX_COUNT)

/** Changes the product. If it is the same one, only its details are updated. */
export function withProduct(draft: CreativeDraft, product: CreativeProduct, state: ScriptState) {
  if (product.slug === draft.product.slug) return withScripts({ ...draft, product }, state)
  return withTypesFor(draft, product, state)
}

/** Offers the types that suit the product. Those that were offered before keep their counts. */
function withTypesFor(draft: CreativeDraft, product: CreativeProduct, state: ScriptState) {
  const { kind, aiPick, count, types: held } = draft
  const input = { product, kind, aiPick, count, counts: countsOf(held), custom: customTypeOf(held) }
  return withScripts({ ...draft, product, types: typesForProduct(input) }, state)
}

/** Sets the product's industry. An empty id removes it. */
export function withIndustry(draft: CreativeDraft, id: string, state: ScriptState) {
  const { industry: held, ...product } = draft.product
  const industry = id.trim()
  if (industry === (held ?? '')) return draft
  return withTypesFor(draft, { ...product, ...(industry && { industry }) }, state)
}

export function withKind(draft: CreativeDraft, kind: CreativeKind, state: ScriptState) {
  if (kind === draft.kind) return draft
  const { product, aiPick } = draft
  const counts = PLIVAN_DEFAULTS[kind]
  const count = countIn(counts)
  const types = typesForProduct({ product, kind, aiPick, counts, count })
  return withScripts({ ...draft, kind, count, types, layout: defaultLayout(kind) }, state)
}

/**
 * Changes how many ads the plan has, one by one: each is added to, or taken from, the type that is
 * largest at that point.
 */
export function withCount(draft: CreativeDraft, wanted: number, state: ScriptState) {
  const target = withinLimits(Math.round(wanted))
  let { count, types } = draft
  while (count !== target) {
    const by = count < target ? 1 : -1
    const row = largest(types) ?? (by > 0 ? types[0] : undefined)
    if (row) types = changeTypeCount(types, row.id, by)
    count += by
  }
  return withScripts({ ...draft, count, types }, state)
}

/** Switches a type on or off. Switching it off leaves a gap that the operator can fill. */
export function withTypeToggled(draft: CreativeDraft, id: string, state: ScriptState) {
  const row = draft.types.find((type) => type.id === id)
  if (!row) return draft
  if (row.n === 0) return withOneMore(draft, id, state)
  return withScripts({ ...draft, types: changeTypeCount(draft.types, id, -row.n) }, state)
}

export const withOneMore = (draft: CreativeDraft, id: string, state: ScriptState) =>
  withScripts({ ...draft, ...addOne(draft.types, draft.count, id) }, state)

/** Takes one from a type. The plan becomes smaller too, unless it already had a gap. */
export function withOneFewer(draft: CreativeDraft, id: string, state: ScriptState) {
  const types = changeTypeCount(draft.types, id, -1)
  const isFull = sumTypes(draft.types) >= draft.count && sumTypes(types) < draft.count
  const count = isFull ? Math.max(draft.count - 1, MIN_COUNT) : draft.count
  return withScripts({ ...draft, count, types }, state)
}

export function withCustomType(draft: CreativeDraft, typed: string, state: ScriptState) {
  const label = ownWords(typed)
  if (!label) return draft
  const others = draft.types.filter(({ id }) => id !== CUSTOM_TYPE)
  const types = [...others, { id: CUSTOM_TYPE, label, n: 0 }]
  return withOneMore({ ...draft, types }, CUSTOM_TYPE, state)
}

export const withoutCustomType = (draft: CreativeDraft, state: ScriptState) =>
  withScripts({ ...draft, types: draft.types.filter(({ id }) => id !== CUSTOM_TYPE) }, state)

/** Removes what the operator typed, which was meant for the previous product. */
export function withoutOwnWords(draft: CreativeDraft, state: ScriptState) {
  const text = draft.text.id === 'custom' ? DEFAULT_TEXT : draft.text
  return withoutCustomType({ ...withoutCustomTheme(draft, state), text, notes: '' }, state)
}

export function withTheme(draft: CreativeDraft, id: string, state: ScriptState) {
  const theme = CREATIVE_THEMES.find((entry) => entry.id === id)
  return theme ? withScripts({ ...draft, theme: { id, label: theme.name } }, state) : draft
}

export const withoutTheme = (draft: CreativeDraft, state: ScriptState) =>
  withScripts({ ...draft, theme: NO_THEME }, state)

export const withCustomTheme = (draft: CreativeDraft, words: string, state: ScriptState) =>
  withScripts({ ...draft, theme: { id: 'own', label: words, custom: true } }, state)

export const withoutCustomTheme = (draft: CreativeDraft, state: ScriptState) =>
  draft.theme.custom ? withoutTheme(draft, state) : draft

export const withLength = (draft: CreativeDraft, length: string, state: ScriptState) =>
  withScripts({ ...draft, length }, state)

export const withLayout = (draft: CreativeDraft, layout: string) => ({ ...draft, layout })
export const withResolution = (draft: CreativeDraft, resolution: string) => ({
  ...draft,
  resolution,
})
export const withText = (draft: CreativeDraft, text: DraftText) => ({ ...draft, text })
export const withNotes = (draft: CreativeDraft, notes: string) => ({ ...draft, notes })
