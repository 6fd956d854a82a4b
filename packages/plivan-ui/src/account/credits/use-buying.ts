import { useState } from 'react'
import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import { errorCodeOf, track } from '../../core/analytics/track.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { useMountedRef } from '../../kit/watch/mounted-ref.ts'
import { creditsAdapter } from '../entry/credits.ts'
import { lockHolds } from '../entry/plan-lock.ts'
import { payInBrowser } from '../plans/payment/await-payment.ts'
import { settleCheckouts } from '../plans/payment/settle-checkouts.ts'
import { checkoutKey } from '../plans/payment/started-checkouts.ts'
import { CREDITS_COPY } from './credits-copy.ts'
import { toastCreditsWait } from './credits-wait.tsx'

const COPY = CREDITS_COPY.buy

/** Remembers a payment page that is still opening when the dialog is closed and opened again. */
const openings = createOneAtATime()

/** Opens the payment page, once for each press. */
export function usePay({ need, hasCard }: { need: number | null; hasCard: boolean }) {
  const isOpening = openings.useIsRunning('credits')
  const [paying, setPaying] = useState(false)
  const [failure, setFailure] = useState<string | null>(null)
  const isShown = useMountedRef()

  async function pay(credits: number) {
    const report = (outcome: string, error?: unknown) =>
      track('credits_purchase_submitted', {
        credits,
        has_card_on_file: hasCard,
        need,
        outcome,
        error_code: errorCodeOf(error),
      })
    if (lockHolds('credits', 'buy_credits_pay')) {
      report('locked')
      return
    }
    setPaying(true)
    setFailure(null)
    try {
      const opened = await openCheckout(credits)
      report(opened ? 'opened_system_browser' : 'popup_blocked')
      // `paying` stays true, because the dialog is closing and a second press must not open a
      // second page.
      if (opened) return
    } catch (error) {
      const message = `${COPY.failed} · ${errorMessage(error)}`
      if (isShown.current) setFailure(message)
      else toast.error(message, { source: 'credits_purchase', error })
      report('failed', error)
    }
    setPaying(false)
  }

  return {
    pay: (credits: number) => openings.run('credits', () => pay(credits)),
    paying: paying || isOpening,
    failure,
  }
}

/** Opens the payment page. Returns whether a browser window opened. */
async function openCheckout(credits: number) {
  const adapter = creditsAdapter.get()
  // Settles paid checkouts first, so that buying the same amount again counts as a new purchase.
  await settleCheckouts()
  // Only a rise above a fresh balance shows that the purchase has arrived.
  const { balance } = await adapter.refresh()
  const choice = { kind: 'credits', credits } as const
  const key = checkoutKey(choice)
  const { url } = await adapter.checkout(credits, key)
  const { setAwaitingPurchase, closeBuyCredits } = useUiStore.getState()
  setAwaitingPurchase(balance ?? -1)
  const opened = await payInBrowser(choice, key, url)
  if (opened) {
    toastCreditsWait({ choice, url })
    closeBuyCredits()
  }
  return opened
}
