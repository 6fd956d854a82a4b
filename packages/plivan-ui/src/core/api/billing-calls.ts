import {
  type BillingPlanAnswer,
  BillingPlanAnswerSchema,
  type BillingPlanChange,
  BillingSchema,
  PaymentPageSchema,
} from '@plivan/contract/records/billing.ts'
import {
  type CreditCheckout,
  type CreditLedgerFilter,
  CreditLedgerSchema,
  CreditPurchaseOptionsAnswerSchema,
  CreditsSchema,
} from '@plivan/contract/records/credits.ts'
import { ask, recoverAnswer } from './request.ts'

const billing = (signal?: AbortSignal) => ask(BillingSchema, 'GET /api/billing', { signal })

/** Returns the result of a plan change, or undefined if the account has not changed yet. */
async function planAfter({ plan, interval }: BillingPlanChange) {
  const found = await billing()
  if (!found.visible) return undefined
  const { scheduledPlan, currentPeriodEnd: at } = found
  if (scheduledPlan === plan && found.scheduledInterval === interval) {
    return { kind: 'scheduled', plan: found.plan, scheduledPlan, at } satisfies BillingPlanAnswer
  }
  if (scheduledPlan !== null || found.plan !== plan || found.interval !== interval) return undefined
  return { kind: 'changed', plan, renewsAt: found.renewsAt } satisfies BillingPlanAnswer
}

export const billingCalls = {
  billing,
  /** If the answer is lost, checks whether the change was made before reporting a failure. */
  billingPlan: (body: BillingPlanChange) =>
    recoverAnswer<BillingPlanAnswer>(
      ask(BillingPlanAnswerSchema, 'POST /api/billing/plan', { body }),
      () => planAfter(body),
      () => true,
    ),
  billingPortal: () => ask(PaymentPageSchema, 'POST /api/billing/portal'),

  credits: () => ask(CreditsSchema, 'GET /api/credits'),
  creditsLedger: ({ filter }: { filter: CreditLedgerFilter }) =>
    ask(CreditLedgerSchema, 'GET /api/credits/ledger', { query: { filter } }),
  creditPurchaseOptions: () =>
    ask(CreditPurchaseOptionsAnswerSchema, 'GET /api/credits/purchase-options'),
  startCreditCheckout: (body: CreditCheckout) =>
    ask(PaymentPageSchema, 'POST /api/credits/checkout', { body }),
}
