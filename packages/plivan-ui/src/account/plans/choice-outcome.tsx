import type { PlanOffer } from '@plivan/contract/records/billing.ts'
import { BrowserWait } from '../../kit/layers/browser-wait.tsx'
import { InlineError } from '../../kit/text/inline-error.tsx'
import { offerName } from '../entry/plan-catalogue.ts'
import { stopAwaiting } from './payment/await-payment.ts'
import { useAwaitedPlan } from './payment/awaited-payments.ts'
import { PLANS_COPY } from './plans-copy.ts'

const COPY = PLANS_COPY.browser

interface ChoiceOutcomeProps {
  failure: string | null
  offers: readonly PlanOffer[]
}

/** Says why a pick failed, or that its payment is awaited. */
export function ChoiceOutcome({ failure, offers }: ChoiceOutcomeProps) {
  const awaited = useAwaitedPlan()
  return (
    <>
      {failure && <InlineError className="self-center">{failure}</InlineError>}
      {awaited && (
        <BrowserWait
          className="w-full"
          url={awaited.url}
          title={COPY.pay(offerName(awaited.choice.plan, offers))}
          note={COPY.payNote}
          onCancel={() => stopAwaiting('plan')}
        />
      )}
    </>
  )
}
