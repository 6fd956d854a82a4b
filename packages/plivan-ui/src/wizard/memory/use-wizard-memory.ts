import { useEffect, useState } from 'react'
import { useLocation, useNavigationType } from 'react-router'
import { slugNow, useProductsStore } from '../../brands/entry/products-store.ts'
import { onSignOut, onUserLeft } from '../../core/sign-out.ts'
import { getStateStore } from '../../core/slots/server-state.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { onReloadedAddress } from '../../frame/reloaded-address.ts'
import { wizardWaits } from '../../tasks/entry/first-ad.ts'
import { type CreativeDraft, hasProduct } from '../plan/draft.ts'
import { usePlivanWizard } from '../state/wizard-store.ts'
import { isWritten, NO_SAVED_PLAN_TEXT, parseSavedWizard, serializeWizard } from './saved-plan.ts'
import { unpaidPlan } from './unpaid-plan.ts'
import { WIZARD_STATE_KEY, watchPlan } from './watch-plan.ts'

/** Runs from the first visit to the page until the user signs out. */
let watch: ReturnType<typeof watchPlan> | undefined

/**
 * Whether the next read restores the saved plan even if it holds no text: the window was reloaded,
 * the user was signed out, or the plan still has to be paid for.
 */
let comesBack = false

function resetWizardMemory() {
  comesBack ||= watch !== undefined
  watch?.stop()
  watch = undefined
}
onSignOut(resetWizardMemory)
onUserLeft(() => (comesBack = false))

/**
 * Saves every change of the plan. Restores it if the window was reloaded on this page, or was
 * closed while the plan held text or still had to be paid for.
 */
export function useWizardMemory() {
  const userId = usePlivan(({ session }) => session?.user.id)
  const { pathname } = useLocation()
  const navigationType = useNavigationType()
  const [wasReloaded] = useState(() => onReloadedAddress(navigationType, pathname))

  useEffect(() => {
    if (!userId) return undefined
    const visit = new AbortController()
    if (watch) usePlivanWizard.getState().setHydrated()
    else {
      comesBack ||= wasReloaded || wizardWaits.read() !== null || isStillUnpaid()
      void readPlan(visit.signal)
    }
    return () => {
      visit.abort()
      usePlivanWizard.getState().left()
      wizardWaits.write(null)
      watch?.flush()
    }
  }, [userId, wasReloaded])
}

/** Whether the saved plan still has to be paid for, and no other was started in this window. */
const isStillUnpaid = () => unpaidPlan.read() !== null && !usePlivanWizard.getState().touched

async function readPlan(signal: AbortSignal) {
  const { touched: madeHere } = usePlivanWizard.getState()
  const slots = getStateStore()
  const { status: before } = slots.slot('user', WIZARD_STATE_KEY)
  const value = await slots.load('user', WIZARD_STATE_KEY, before === 'error')
  if (signal.aborted) return
  const wasThere = comesBack
  comesBack = false
  const { setHydrated, restore, hydrated, touched, draft } = usePlivanWizard.getState()
  // This visit saves nothing if the saved plan could not be read: it would overwrite that plan.
  if (slots.slot('user', WIZARD_STATE_KEY).status !== 'ready') return setHydrated()
  const saved = parseSavedWizard(value)
  // The operator may have opened the page for another product before the answer came.
  const isWanted = !hydrated || (!touched && draft.product.slug === saved?.draft.product.slug)
  if (saved && isWanted && (wasThere || (!madeHere && isWorthKeeping(saved.draft, draft)))) {
    restore(saved)
    watch = watchPlan(serializeWizard(usePlivanWizard.getState()))
  } else {
    setHydrated()
    watch = watchPlan(saved ? '' : NO_SAVED_PLAN_TEXT)
  }
}

/** Whether to restore a plan from an earlier visit: it must hold text and not be outdated. */
function isWorthKeeping(saved: CreativeDraft, now: CreativeDraft) {
  const { real, status } = useProductsStore.getState()
  const held = slugNow(saved.product.slug)
  const isDeleted = status === 'ready' && !real.some(({ slug }) => slug === held)
  // The operator may have started another plan before the answer came.
  const isOvertaken = isWritten(now) || (hasProduct(now) && now.product.slug !== held)
  return isWritten(saved) && !isDeleted && !isOvertaken
}
