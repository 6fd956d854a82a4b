import { create } from 'zustand'
import { creditsAdapter } from '../../account/entry/credits.ts'
import { toCreativeProduct } from '../../brands/entry/creative-product.ts'
import { slugNow, useProductsStore } from '../../brands/entry/products-store.ts'
import { isUnanswered } from '../../core/actions/action-result.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { startFailure } from '../../work/start/start-ticket.ts'
import { draftCost } from '../brief/draft-cost.ts'
import { creativeCopy } from '../creative-copy.ts'
import { PLIVAN_COPY } from '../plivan-copy.ts'
import { isPlanComplete, scriptsGate } from './can-generate.ts'
import { createCreativeTask } from './create-creative-task.ts'
import { createPlanActions } from './plan-actions.ts'
import { createScriptActions } from './script-actions.ts'
import { initial, opening, type Wizard } from './wizard-state.ts'

/** The plan that the operator is making. */
export const usePlivanWizard = create<Wizard>()((set, get, store) => {
  const { forget, ...scriptActions } = createScriptActions(store)
  const planActions = createPlanActions(store)

  return {
    ...initial(),
    ...planActions,
    ...scriptActions,

    startWith(product) {
      const { draft, touched } = get()
      // Returns to the plan that the operator has already started for this product.
      if (touched && slugNow(draft.product.slug) === product.slug) return set({ hydrated: true })
      forget()
      set({ ...opening(get(), product), hydrated: true })
    },
    dropProduct(slug) {
      get().forgetPhoto(slug)
      planActions.dropProduct(slug)
    },
    setPhoto(slug, photo) {
      get().forgetPhoto(slug)
      set({ photos: { ...get().photos, [slug]: photo } })
    },
    forgetPhoto(slug) {
      const { [slug]: photo, ...photos } = get().photos
      if (!photo) return
      URL.revokeObjectURL(photo.previewUrl)
      set({ photos })
    },

    async generate() {
      const sent = get()
      const { draft, scriptsStatus, creating, photos } = sent
      if (creating || !isPlanComplete(draft) || scriptsGate(draft, scriptsStatus)) return null
      const { can, getSnapshot } = creditsAdapter.get()
      if (!can(draftCost(draft, getSnapshot().priceList))) {
        set({ error: creativeCopy.cost.short })
        return null
      }
      set({ creating: draft.product.slug, error: null })
      try {
        const ticket = await createCreativeTask(draft, photos[draft.product.slug])
        const now = get()
        if (!now.creating) return ticket
        const { product, notes } = now.draft
        if (product.slug !== draft.product.slug) set({ creating: null })
        else {
          forget()
          set({ ...opening(now, product), hydrated: now.hydrated, creating: null })
          // Notes that were written while the plan was being sent belong to the next one.
          if (notes !== draft.notes) now.setNotes(notes)
        }
        return ticket
      } catch (error) {
        const now = get()
        // The operator signed out before the answer came.
        if (!now.creating) return null
        const isSamePlan = choicesOf(now) === choicesOf(sent)
        set({ creating: null, error: isSamePlan ? startFailure(error) : null })
        // "Try again" would send the changed plan, so a toast reports the failure instead.
        if (!isSamePlan) tellNotStarted(draft.product.name, error)
        // The product may have been deleted.
        void useProductsStore.getState().refresh()
        return null
      }
    },

    setHydrated: () => set({ hydrated: true }),
    restore({ draft, scripts }) {
      forget()
      set({
        ...opening(get()),
        draft,
        scripts,
        customTheme: draft.theme.custom ? draft.theme.label : '',
        customText: draft.text.id === 'custom' ? draft.text.words : '',
        scriptsStatus: scripts.plan ? 'ready' : 'idle',
        hydrated: true,
        touched: true,
      })
      followCatalogue()
    },
    left() {
      // Keeps a plan that is being sent until the answer comes, and a plan that the operator has
      // changed until they return.
      if (get().creating || get().touched) return set({ hydrated: false })
      forget()
      set(opening(get()))
    },
    reset() {
      forget()
      for (const slug of Object.keys(get().photos)) get().forgetPhoto(slug)
      set(initial())
    },
  }
})

onSignOut(usePlivanWizard.getState().reset)

// Also runs while the page is closed: no plan may use a photo or price that its product no longer
// has.
useProductsStore.subscribe(({ real, moved, status }, before) => {
  if (real === before.real || status !== 'ready') return
  const { draft, hydrated, dropProduct, forgetPhoto } = usePlivanWizard.getState()
  for (const { slug, name, imageUrl } of before.real) {
    const product = real.find((one) => one.slug === slug)
    const isPlans = slug === slugNow(draft.product.slug)
    // The plan keeps the slug that it started with.
    const held = isPlans ? draft.product.slug : slug
    if (product) {
      if (withoutQuery(product.imageUrl) !== withoutQuery(imageUrl)) forgetPhoto(held)
    } else if (!moved.has(slug)) {
      if (hydrated && isPlans) toast(PLIVAN_COPY.product.dropped(name))
      dropProduct(held)
    }
  }
  followCatalogue()
})

/** Every read of the catalogue signs the address of the same picture differently. */
const withoutQuery = (address: string | null) => address?.replace(/\?.*$/s, '')

/** The operator's own decisions. The catalogue and the service may change the rest of a plan. */
function choicesOf({ draft, scripts }: Wizard) {
  const { slug, industry } = draft.product
  return JSON.stringify({ ...draft, product: [slug, industry], scripts: scripts.edits })
}

function tellNotStarted(product: string, error: unknown) {
  const { mayHaveStarted, notStarted } = PLIVAN_COPY.summary
  const words = isUnanswered(error)
    ? mayHaveStarted(product)
    : notStarted(product, errorMessage(error))
  toast.error(words, { source: 'plivan_generate', error })
}

/** Updates the plan's product, which may have another name or price by now. */
function followCatalogue() {
  const { draft, followProduct } = usePlivanWizard.getState()
  const { real, session } = useProductsStore.getState()
  const held = slugNow(draft.product.slug)
  const product = real.find(({ slug }) => slug === held)
  if (product) followProduct({ ...toCreativeProduct(product), ...session.get(held) })
}
