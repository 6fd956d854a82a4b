import { useEffect, useState } from 'react'
import { errorMessage } from '../../core/errors/api-error.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useHasCreatives } from '../../home/entry/counts.ts'
import { DialogDescription, DialogHeader, DialogTitle } from '../../kit/layers/dialog.tsx'
import { ErrorState } from '../../kit/layout/error-state.tsx'
import { LoadingPlaceholder } from '../../kit/progress/spinner.tsx'
import { creditsAdapter } from '../entry/credits.ts'
import { isPaymentDue } from '../entry/payment-due.ts'
import { scheduledLine } from '../entry/plan-catalogue.ts'
import { useLookAround } from '../entry/plan-lock.ts'
import { useBilling, visibleBilling } from '../entry/use-billing.ts'
import { PaymentDue } from './payment-due-face.tsx'
import { PlansChoice } from './plans-choice.tsx'
import { PLANS_COPY } from './plans-copy.ts'
import type { CountView } from './plans-viewed.ts'

const COPY = PLANS_COPY.dialog

export interface PlansToPickProps {
  why: string | null
  trigger: string | null
  lockReason: string | null
  countView: CountView
}

/** Loads the plans each time the dialog opens, and shows them or the reason why there are none. */
export function PlansToPick({ why, trigger, lockReason, countView }: PlansToPickProps) {
  const looking = useOnceTrue(useLookAround())
  const hasCreatives = useHasCreatives()
  const read = useBilling()
  const [openedAt] = useState(Date.now)
  // Prices from an earlier opening may be out of date.
  const hasFailed = read.isError && read.dataUpdatedAt < openedAt
  const sessionStatus = usePlivan(({ session }) => session?.subscription?.status)
  const billing = visibleBilling(read)
  const due = useOnceTrue(looking && isPaymentDue(sessionStatus ?? billing?.status))

  useEffect(() => void creditsAdapter.get().refresh(), [])
  useEffect(() => {
    if (read.isPending) return
    const view = due ? 'payment_due' : 'plans'
    countView({ surface: 'plans_dialog', view, trigger, lock_reason: lockReason })
  })

  function readAgain() {
    void read.refetch()
    void usePlivan.getState().refreshSession()
  }

  function body() {
    if (read.isPending || (hasFailed && read.isFetching)) {
      return <LoadingPlaceholder height={due ? 'h-9' : 'h-100'} message={COPY.loading} />
    }
    if (!read.data || hasFailed) {
      return (
        <ErrorState
          title={COPY.readFailed}
          message={errorMessage(read.error)}
          onRetry={readAgain}
          retryLabel={COPY.retry}
        />
      )
    }
    if (!billing?.selfServe) return null
    if (due) return <PaymentDue billing={billing} surface="plans_dialog" />
    return <PlansChoice billing={billing} looking={looking} />
  }

  function line() {
    const { look, changeAnyTime, paymentFailed } = PLANS_COPY
    if (read.data && !billing) return COPY.hidden
    if (billing && !billing.selfServe) return COPY.byHand
    if (due) return paymentFailed.body
    if (why !== null) return why
    if (!looking) return (billing && scheduledLine(billing)) ?? changeAnyTime
    return hasCreatives ? look.subtitleAgain : look.subtitle
  }

  const nothingToPick = due || (read.data && !billing?.selfServe)
  return (
    <>
      <DialogHeader
        data-narrow={nothingToPick || undefined}
        className="items-center px-8 text-center"
      >
        <DialogTitle large>{due ? PLANS_COPY.paymentFailed.title : PLANS_COPY.title}</DialogTitle>
        <DialogDescription className="text-14">{line()}</DialogDescription>
      </DialogHeader>
      {body()}
    </>
  )
}

/** Stays true until the dialog closes, so that nothing moves before the payment is confirmed. */
function useOnceTrue(now: boolean) {
  const [once, setOnce] = useState(now)
  if (now && !once) setOnce(true)
  return once || now
}
