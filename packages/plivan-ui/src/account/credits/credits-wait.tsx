import { toastBrowserWait } from '../../kit/layers/browser-wait-toast.tsx'
import { BrowserWait } from '../../kit/layers/browser-wait.tsx'
import { num } from '../../lib/figures.ts'
import { stopAwaiting } from '../plans/payment/await-payment.ts'
import {
  type AwaitedCredits,
  CREDITS_PAYMENT_TOAST,
  useAwaitedCredits,
} from '../plans/payment/awaited-payments.ts'
import { CREDITS_COPY } from './credits-copy.ts'

const COPY = CREDITS_COPY.buy

const waitFor = ({ choice, url }: AwaitedCredits) => ({
  url,
  title: COPY.inBrowser(num(choice.credits)),
  note: COPY.inBrowserNote,
  onCancel: () => stopAwaiting('credits'),
})

/** Shown while a purchase of credits waits for its payment in the browser. */
export function CreditsWait() {
  const awaited = useAwaitedCredits()
  return awaited && <BrowserWait {...waitFor(awaited)} />
}

export const toastCreditsWait = (awaited: AwaitedCredits) =>
  toastBrowserWait({ toastId: CREDITS_PAYMENT_TOAST, ...waitFor(awaited) })
