import { startTimer } from '../../../core/analytics/timer.ts'
import { currentPath, track } from '../../../core/analytics/track.ts'
import { ROUTES } from '../../../core/routes.ts'
import { onSignOut } from '../../../core/sign-out.ts'
import { openInBrowser } from '../../../core/transport/browser-pages.ts'
import { pause } from '../../../lib/pause.ts'
import { MINUTE } from '../../../lib/times.ts'
import { wizardWaits } from '../../../tasks/entry/first-ad.ts'
import { hideAwaited, showAwaited } from './awaited-payments.ts'
import { settleCheckouts } from './settle-checkouts.ts'
import { type CheckoutChoice, keepCheckout, startedCheckout } from './started-checkouts.ts'

const PAYMENT_POLL_MS = 3000
/** Later payments are noticed through server events, and when the operator returns to the window. */
const PAYMENT_WAIT_MS = 5 * MINUTE
/**
 * How long polling continues after the operator returns. A completed payment is confirmed within
 * this time.
 */
const BACK_MS = MINUTE

type Kind = CheckoutChoice['kind']

/** Opens the payment page for a choice. Resolves to false when no browser opened. */
export function payInBrowser(choice: CheckoutChoice, key: string, url: string) {
  keepCheckout(choice, key)
  // Remembers the unfinished wizard, since the window may be closed before the payment.
  if (currentPath().startsWith(ROUTES.plivan)) wizardWaits.write(true)
  showAwaited(choice, url)
  void awaitPayment(choice.kind)
  return openInBrowser(url)
}

const waits = new Map<Kind, AbortController>()
onSignOut(() => {
  for (const wait of waits.values()) wait.abort()
})

/** Polls until the payment has gone through. A newer wait replaces an older one. */
export async function awaitPayment(kind: Kind) {
  waits.get(kind)?.abort()
  const wait = new AbortController()
  waits.set(kind, wait)
  const { signal } = wait
  const elapsed = startTimer()
  /** When the wait ends. There is no limit while the operator is away, who may still be paying. */
  let until = PAYMENT_WAIT_MS
  addEventListener('focus', () => (until = elapsed() + BACK_MS), { signal })
  addEventListener('blur', () => (until = Infinity), { signal })
  while (elapsed() < until) {
    await pause(PAYMENT_POLL_MS)
    if (signal.aborted) return
    if (until === Infinity && elapsed() > PAYMENT_WAIT_MS) continue
    await settleCheckouts()
    if (signal.aborted || !startedCheckout(kind)) return wait.abort()
  }
  stopAwaiting(kind)
  if (kind === 'plan') {
    track('checkout_return_unconfirmed', { kind: 'desktop_wait', wait_ms: elapsed() })
  }
}

/** Stops polling. If the page is paid later, the window still announces the payment. */
export function stopAwaiting(kind: Kind) {
  waits.get(kind)?.abort()
  hideAwaited(kind)
}
