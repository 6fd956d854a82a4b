import { useState } from 'react'
import { track } from '../../core/analytics/track.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { Button } from '../../kit/button.tsx'
import { InlineError } from '../../kit/inline-error.tsx'
import { OutLink } from '../../kit/out-link.tsx'
import { LoadingSpinner } from '../../kit/spinner.tsx'
import { recheckPayment } from '../entry/payment-due.ts'
import { PLANS_COPY } from './plans-copy.ts'
import { tellPlanPaid } from './settle-checkouts.ts'

const COPY = PLANS_COPY.paymentFailed

interface PaymentDueProps {
  manageUrl: string
  surface: 'plans_dialog' | 'plans_page'
}

/** The plan's last payment is missing: the way to the card, and a look whether it has come. */
export function PaymentDue({ manageUrl, surface }: PaymentDueProps) {
  const [checking, setChecking] = useState(false)
  const [stillDue, setStillDue] = useState(false)

  async function checkAgain() {
    setChecking(true)
    setStillDue(false)
    const live = await recheckPayment(surface)
    if (live) await tellPlanPaid(usePlivan.getState().session?.plan ?? '')
    setStillDue(!live)
    setChecking(false)
  }

  return (
    <div className="flex flex-col items-center py-6 text-center">
      <h3 className="text-16 font-semibold">{COPY.title}</h3>
      <p className="mt-1 text-14 text-ink-2">{COPY.body}</p>
      {stillDue && <InlineError className="mt-4 text-13">{COPY.stillDue}</InlineError>}
      <div className="mt-6 flex gap-2">
        <Button disabled={checking} onClick={() => void checkAgain()}>
          {checking && <LoadingSpinner size="sm" tone="current" />}
          {COPY.checkAgain}
        </Button>
        <OutLink
          href={manageUrl}
          icon="external"
          variant="primary"
          onClick={() => track('payment_update_card_clicked', { surface })}
        >
          {COPY.update}
        </OutLink>
      </div>
    </div>
  )
}
