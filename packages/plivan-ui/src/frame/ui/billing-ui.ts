import { track } from '../../core/analytics/track.ts'
import { uiFacts } from './facts.ts'
import type { UiSlice } from './slice.ts'

interface CreditsFields {
  /** How many places show the credits strip of a chat. */
  creditsStrips: number
  creditsOpen: boolean
  creditsHistoryOpen: boolean
  creditsTab: string
  creditsBuyOpen: boolean
  /** The number of missing credits if a shortfall opened the dialog, or else null. */
  creditsBuyNeed: number | null
  creditsBuySource: string | null
  /** The balance before a purchase that is not settled yet; -1 when it was unknown. */
  creditsAwaitingPurchase: number | null
}

interface PlansFields {
  plansOpen: boolean
  /** The line that says why the dialog opened. */
  plansWhy: string | null
  plansTrigger: string | null
  plansLockReason: string | null
  /** Set while the dialog confirms a plan that was just bought. */
  plansDone: BoughtPlan | null
  /** Increases with every change of plan. Pages that show billing then reload it. */
  billingChanged: number
}

export interface BoughtPlan {
  plan: string
  /** The plan's monthly credits; null if unknown. */
  credits: number | null
}

export interface BillingUi extends CreditsFields, PlansFields {
  /** Registers a visible credits strip. Returns a function that removes it again. */
  holdCreditsStrip: () => () => void
  openCredits: () => void
  closeCredits: () => void
  openCreditHistory: (tab?: string) => void
  closeCreditHistory: () => void
  setCreditsTab: (tab: string) => void
  openBuyCredits: (source: string, need?: number | null) => void
  closeBuyCredits: () => void
  setAwaitingPurchase: (balance: number | null) => void
  openPlans: (trigger: string, opening?: { why?: string; lockReason?: string }) => void
  openPlansDone: (done: BoughtPlan) => void
  closePlans: () => void
  markBillingChanged: () => void
}

const NO_BUY = { creditsBuyOpen: false, creditsBuyNeed: null, creditsBuySource: null }
const NO_CREDITS = { creditsOpen: false, creditsHistoryOpen: false, ...NO_BUY }
const NO_PLANS = {
  plansOpen: false,
  plansWhy: null,
  plansTrigger: null,
  plansLockReason: null,
  plansDone: null,
}

/** Credits and plans share a slice, since at most one of their dialogs is open. */
export const billingUi: UiSlice<BillingUi> = (set) => ({
  ...NO_CREDITS,
  ...NO_PLANS,
  creditsStrips: 0,
  creditsTab: 'all',
  creditsAwaitingPurchase: null,
  billingChanged: 0,

  holdCreditsStrip() {
    let held = true
    set(({ creditsStrips }) => ({ creditsStrips: creditsStrips + 1 }))
    return () => {
      if (!held) return
      held = false
      set(({ creditsStrips }) => ({ creditsStrips: Math.max(0, creditsStrips - 1) }))
    }
  },
  openCredits: () => set({ creditsOpen: true }),
  closeCredits: () => set({ creditsOpen: false }),
  openCreditHistory: (creditsTab = 'all') =>
    set({ creditsOpen: false, creditsHistoryOpen: true, creditsTab }),
  closeCreditHistory: () => set({ creditsHistoryOpen: false }),
  setCreditsTab: (creditsTab) => set({ creditsTab }),
  openBuyCredits(source, need = null) {
    const missing = need !== null && need > 0 ? need : null
    if (missing !== null) reportShortfall(source, missing)
    set({
      ...NO_CREDITS,
      creditsBuyOpen: true,
      creditsBuyNeed: missing,
      creditsBuySource: source,
    })
  },
  closeBuyCredits: () => set(NO_BUY),
  setAwaitingPurchase: (creditsAwaitingPurchase) => set({ creditsAwaitingPurchase }),

  openPlans: (plansTrigger, { why = null, lockReason = null } = {}) =>
    set({
      ...NO_CREDITS,
      ...NO_PLANS,
      plansOpen: true,
      plansTrigger,
      plansWhy: why,
      plansLockReason: lockReason,
    }),
  openPlansDone: (plansDone) => set({ ...NO_CREDITS, ...NO_PLANS, plansOpen: true, plansDone }),
  closePlans: () => set(NO_PLANS),
  markBillingChanged: () => set(({ billingChanged }) => ({ billingChanged: billingChanged + 1 })),
})

function reportShortfall(source: string, needed: number) {
  const balance = uiFacts().creditsBalance()
  const shortfall = balance === null ? null : Math.max(0, needed - balance)
  track('credits_insufficient', { source, needed, balance, shortfall })
}
