import type { CreativeProduct } from '../../brands/entry/creative-product.ts'
import { slugNow } from '../../brands/entry/products-store.ts'
import { type CreativeDraft, hasProduct, NO_PRODUCT, ownWords } from '../plan/draft.ts'
import { customTypeOf } from '../plan/type-rows.ts'
import {
  withCount,
  withCustomTheme,
  withCustomType,
  withIndustry,
  withKind,
  withLayout,
  withLength,
  withNotes,
  withOneFewer,
  withOneMore,
  withoutCustomTheme,
  withoutCustomType,
  withoutOwnWords,
  withoutTheme,
  withProduct,
  withResolution,
  withText,
  withTheme,
  withTypeToggled,
} from '../scripts/change-draft.ts'
import {
  editScriptLine,
  type ScriptState,
  withLastDay,
  withOffer,
  withScripts,
} from '../scripts/script-state.ts'
import type { PlanActions, WizardState, WizardStore } from './wizard-state.ts'

/** Clears what the operator typed for the previous product. */
const NO_OWN_WORDS = {
  customTypeOpen: false,
  customThemeOpen: false,
  customTheme: '',
  customText: '',
  openScript: null,
} satisfies Partial<WizardState>

/** A key that no plan has, so that the scripts are written again. */
const OUTDATED = 'outdated'

type PlanChange = (draft: CreativeDraft, scripts: ScriptState) => CreativeDraft

/** The actions by which the choices on the page change the plan. */
export function createPlanActions({ getState, setState }: WizardStore): PlanActions {
  /** Changes the plan, and marks it as the operator's own. */
  function plan(change: PlanChange, more: Partial<WizardState> = {}) {
    const { draft, scripts } = getState()
    setState({ draft: change(draft, scripts), error: null, touched: true, ...more })
  }

  /** Changes the theme. Edited scripts may name the last day to order for the previous one. */
  function planTheme(change: PlanChange, more: Partial<WizardState> = {}) {
    const { draft, scripts: held } = getState()
    const edits = withLastDay(held.edits, draft, change(draft, held))
    const scripts = { ...held, edits }
    plan((now) => change(now, scripts), { scripts, ...more })
  }

  return {
    chooseProduct(product) {
      const { draft, scripts, touched } = getState()
      const { slug } = draft.product
      // The server may list the plan's own product under another slug by now.
      if (slug !== product.slug && slugNow(slug) === product.slug) return
      if (slug === product.slug) {
        if (isOfferedAlike(draft.product, product)) return
        const bare = { ...draft, product: NO_PRODUCT }
        return setState({ draft: withProduct(bare, product, scripts) })
      }
      const hadProduct = hasProduct(draft)
      const kept = hadProduct ? withoutOwnWords(draft, scripts) : draft
      setState({
        ...(hadProduct && NO_OWN_WORDS),
        draft: withProduct(kept, product, scripts),
        openScript: null,
        error: null,
        // The page itself chooses the first product of an empty plan.
        touched: touched || hadProduct,
      })
    },
    followProduct({ name, price, currency, imageUrl, link, description, words, isNew }) {
      const { draft, scripts } = getState()
      const { product } = draft
      const told = { name, price, currency, description }
      const followed = { ...product, ...told, imageUrl, link, words, isNew }
      const now = { ...draft, product: followed }
      // A saved plan does not distinguish null from undefined.
      const isToldAlike =
        name === product.name &&
        (price ?? null) === (product.price ?? null) &&
        (currency ?? null) === (product.currency ?? null) &&
        (description ?? '') === (product.description ?? '')
      if (isToldAlike) return setState({ draft: now })
      // The scripts describe the product as it was before. The operator's own edits stay.
      const edits = withOffer(scripts.edits, product, followed)
      const outdated = { ...scripts, edits, plan: scripts.plan && OUTDATED }
      setState({ draft: withScripts(now, outdated), scripts: outdated, scriptsAsked: null })
    },
    dropProduct(slug) {
      const { draft, scripts } = getState()
      if (draft.product.slug !== slug) return
      const kept = withoutOwnWords(draft, scripts)
      setState({ ...NO_OWN_WORDS, draft: withProduct(kept, NO_PRODUCT, scripts) })
    },

    setKind(kind) {
      if (kind === getState().draft.kind) return
      const closed = { customTypeOpen: false, openScript: null }
      plan((draft, scripts) => withKind(draft, kind, scripts), closed)
    },
    setIndustry: (industry) =>
      plan((draft, scripts) => withIndustry(draft, industry, scripts), { openScript: null }),
    setCount: (count) => plan((draft, scripts) => withCount(draft, count, scripts)),
    toggleType: (id) => plan((draft, scripts) => withTypeToggled(draft, id, scripts)),
    oneMore: (id) => plan((draft, scripts) => withOneMore(draft, id, scripts)),
    oneFewer: (id) => plan((draft, scripts) => withOneFewer(draft, id, scripts)),

    openCustomType: () => setState({ customTypeOpen: true }),
    saveCustomType(label) {
      const closed = { customTypeOpen: false }
      if (!ownWords(label)) return setState(closed)
      plan((draft, scripts) => withCustomType(draft, label, scripts), closed)
    },
    removeCustomType() {
      if (!customTypeOf(getState().draft.types)) return
      plan(withoutCustomType, { customTypeOpen: false })
    },

    chooseTheme(id) {
      const { theme } = getState().draft
      const isOn = theme.id === id && !theme.custom
      planTheme((draft, scripts) => (isOn ? withoutTheme : withListTheme(id))(draft, scripts))
    },
    chooseCustomTheme() {
      const { customTheme, draft } = getState()
      if (!customTheme) return
      planTheme((held, scripts) =>
        draft.theme.custom
          ? withoutTheme(held, scripts)
          : withCustomTheme(held, customTheme, scripts),
      )
    },
    openCustomTheme: () => setState({ customThemeOpen: true }),
    saveCustomTheme(label) {
      const words = ownWords(label)
      if (!words) return setState({ customThemeOpen: false })
      planTheme((draft, scripts) => withCustomTheme(draft, words, scripts), {
        customTheme: words,
        customThemeOpen: false,
      })
    },
    removeCustomTheme: () => plan(withoutCustomTheme, { customTheme: '', customThemeOpen: false }),

    setLength: (length) => plan((draft, scripts) => withLength(draft, length, scripts)),
    setLayout: (layout) => plan((draft) => withLayout(draft, layout)),
    setResolution: (resolution) => plan((draft) => withResolution(draft, resolution)),
    setText: (text) =>
      plan(
        (draft) => withText(draft, text),
        text.id === 'custom' ? { customText: text.words } : {},
      ),
    setNotes: (notes) => plan((draft) => withNotes(draft, notes)),

    toggleScript: (key) => setState({ openScript: getState().openScript === key ? null : key }),
    editLine(key, line, value) {
      const { draft, scripts: held } = getState()
      const scripts = editScriptLine(draft, held, key, line, value)
      plan((now) => withScripts(now, scripts), { scripts })
    },
  }
}

const withListTheme = (id: string) => (draft: CreativeDraft, scripts: ScriptState) =>
  withTheme(draft, id, scripts)

const isOfferedAlike = (held: CreativeProduct, now: CreativeProduct) =>
  held.name === now.name && JSON.stringify(held.formats ?? []) === JSON.stringify(now.formats ?? [])
