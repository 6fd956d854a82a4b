import { create } from 'zustand'
import { onSignOut } from '../../../core/sign-out.ts'
import { useUiStore } from '../../../frame/ui-store.ts'
import { toast } from '../../../kit/layers/toast.tsx'
import type { CheckoutChoice } from './started-checkouts.ts'

type Kind = CheckoutChoice['kind']

/** A payment page that this window opened and that is not known to be paid yet. */
interface AwaitedPayment<Of extends Kind> {
  choice: Extract<CheckoutChoice, { kind: Of }>
  url: string
}

export type AwaitedCredits = AwaitedPayment<'credits'>

export const CREDITS_PAYMENT_TOAST = 'credits-payment'

/** One of each kind: a newer payment replaces an older one. */
type AwaitedPayments = { [Of in Kind]?: AwaitedPayment<Of> }

const useAwaitedPayments = create<AwaitedPayments>(() => ({}))
onSignOut(() => {
  useAwaitedPayments.setState({}, true)
  toast.dismiss(CREDITS_PAYMENT_TOAST)
})

export const useAwaitedPlan = () => useAwaitedPayments(({ plan }) => plan)
export const useAwaitedCredits = () => useAwaitedPayments(({ credits }) => credits)

export const showAwaited = (choice: CheckoutChoice, url: string) =>
  useAwaitedPayments.setState(
    choice.kind === 'plan' ? { plan: { choice, url } } : { credits: { choice, url } },
  )

export function hideAwaited(kind: Kind) {
  useAwaitedPayments.setState({ [kind]: undefined })
  if (kind === 'plan') return
  useUiStore.getState().setAwaitingPurchase(null)
  toast.dismiss(CREDITS_PAYMENT_TOAST)
}
