import type { BillingVisible } from '@plivan/contract/records/billing.ts'
import { useEffect, useState } from 'react'
import { ContactUs, useCanContactUs } from '../../assistant/entry/support-door.tsx'
import { track } from '../../core/analytics/track.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { openInBrowser } from '../../core/transport/browser-pages.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { BrowserWait } from '../../kit/layers/browser-wait.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { LoadingSpinner } from '../../kit/progress/spinner.tsx'
import { InlineError } from '../../kit/text/inline-error.tsx'
import { shownCard } from '../entry/payment-card.ts'
import { paymentDueCode, recheckPayment } from '../entry/payment-due.ts'
import { announcePlanPaid } from './payment/settle-checkouts.ts'
import { hasLivePlan } from './plan-rules.ts'
import { PLANS_COPY } from './plans-copy.ts'

const COPY = PLANS_COPY.paymentFailed
/** How often to ask the server whether the payment was made in the browser. */
const PAID_POLL_MS = 3000

interface PaymentDueProps {
  billing: BillingVisible
  surface: 'plans_dialog' | 'plans_page'
}

/**
 * Lets the operator change the card after a failed payment, and checks whether the payment has
 * arrived.
 */
export function PaymentDue({ billing, surface }: PaymentDueProps) {
  const { manageUrl } = billing
  const [inBrowser, setInBrowser] = useState(false)
  const [checking, setChecking] = useState(false)
  const [stillDue, setStillDue] = useState(false)
  const words = shownCard(billing) ? COPY.update : COPY.add
  // The plans page is shown before the application opens, when support messages are not available
  // yet.
  const canContactUs = useCanContactUs() && surface === 'plans_dialog'
  useEffect(announceWhenPaid, [])
  useEffect(() => {
    if (!inBrowser) return
    const timer = setInterval(() => void usePlivan.getState().refreshSession(), PAID_POLL_MS)
    return () => clearInterval(timer)
  }, [inBrowser])

  function openCardPage() {
    track('payment_update_card_clicked', { surface })
    setInBrowser(true)
    void openInBrowser(manageUrl)
  }

  async function checkAgain() {
    setChecking(true)
    setStillDue(false)
    const live = await recheckPayment(surface)
    setStillDue(!live)
    setChecking(false)
  }

  return (
    <div className="flex flex-col items-center gap-4 pb-2">
      {inBrowser && (
        <BrowserWait
          className="w-full"
          url={manageUrl}
          title={words.inBrowser}
          note={COPY.inBrowserNote}
          onCancel={() => setInBrowser(false)}
        />
      )}
      {stillDue && <InlineError className="text-13">{COPY.stillDue}</InlineError>}
      <div className="flex gap-2">
        <Button disabled={checking} onClick={() => void checkAgain()}>
          {checking && <LoadingSpinner size="sm" tone="current" />}
          {COPY.checkAgain}
        </Button>
        {!inBrowser && (
          <Button variant="primary" onClick={openCardPage}>
            <Icon name="external" />
            {words.button}
          </Button>
        )}
      </div>
      {canContactUs && (
        <ContactUs title={PLANS_COPY.dialog.supportPage} code={paymentDueCode(billing.status)} />
      )}
    </div>
  )
}

/** Subscribes to the store, since the application may open before this component renders again. */
const announceWhenPaid = () =>
  usePlivan.subscribe(({ session }, before) => {
    if (hasLivePlan(session) && !hasLivePlan(before.session))
      void announcePlanPaid(session?.plan ?? '')
  })
