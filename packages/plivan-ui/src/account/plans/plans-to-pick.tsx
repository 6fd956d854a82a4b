import { useEffect, useEffectEvent } from 'react'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { DialogDescription, DialogHeader, DialogTitle } from '../../kit/dialog.tsx'
import { EmptyState } from '../../kit/empty-state.tsx'
import { ErrorState } from '../../kit/error-state.tsx'
import { Icon } from '../../kit/icon.tsx'
import { LoadingPlaceholder } from '../../kit/spinner.tsx'
import { creditsAdapter } from '../entry/credits.ts'
import { isPaymentDue } from '../entry/payment-due.ts'
import { useLookAround } from '../entry/plan-lock.ts'
import { useBilling } from '../entry/use-billing.ts'
import { PaymentDue } from './payment-due-face.tsx'
import { PlansChoice } from './plans-choice.tsx'
import { PLANS_COPY } from './plans-copy.ts'
import { plansViewed } from './plans-viewed.ts'

const COPY = PLANS_COPY.dialog

interface PlansToPickProps {
  why: string | null
  trigger: string | null
  lockReason: string | null
}

/** Reads the plans afresh at every opening and shows whatever came. */
export function PlansToPick({ why, trigger, lockReason }: PlansToPickProps) {
  const looking = useLookAround()
  const { read, reload } = useBilling()
  const sessionStatus = usePlivan(({ session }) => session?.subscription?.status)
  const billing = read.status === 'ready' && read.billing.visible ? read.billing : null
  const due = looking && isPaymentDue(sessionStatus ?? billing?.status)

  useEffect(() => void creditsAdapter.get().refresh(), [])
  const settled = read.status !== 'loading'
  const report = useEffectEvent(() => {
    const view = due ? 'payment_due' : 'plans'
    plansViewed({ surface: 'plans_dialog', view, trigger, lock_reason: lockReason })
  })
  useEffect(() => {
    if (settled) report()
  }, [settled])

  function body() {
    if (read.status === 'loading') {
      return <LoadingPlaceholder height="h-100" message={COPY.loading} />
    }
    if (read.status === 'failed') {
      return <ErrorState message={read.message} onRetry={reload} retryLabel={COPY.retry} />
    }
    if (!billing) return <EmptyState icon={<Icon name="lock" />} title={COPY.hidden} />
    if (due) return <PaymentDue manageUrl={billing.manageUrl} surface="plans_dialog" />
    return <PlansChoice billing={billing} looking={looking} />
  }

  const line = why ?? (looking ? PLANS_COPY.look.subtitle : PLANS_COPY.changeAnyTime)
  return (
    <>
      <DialogHeader className="items-center px-8 text-center">
        <DialogTitle large>{PLANS_COPY.title}</DialogTitle>
        <DialogDescription className="text-14">{line}</DialogDescription>
      </DialogHeader>
      {body()}
    </>
  )
}
