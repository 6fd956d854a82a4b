import {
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
import { ask } from './request.ts'

export const billingCalls = {
  billing: (signal?: AbortSignal) => ask(BillingSchema, 'GET /api/billing', { signal }),
  billingPlan: (body: BillingPlanChange) =>
    ask(BillingPlanAnswerSchema, 'POST /api/billing/plan', { body }),
  billingPortal: () => ask(PaymentPageSchema, 'POST /api/billing/portal'),

  credits: () => ask(CreditsSchema, 'GET /api/credits'),
  creditsLedger: ({ filter }: { filter: CreditLedgerFilter }) =>
    ask(CreditLedgerSchema, 'GET /api/credits/ledger', { query: { filter } }),
  creditPurchaseOptions: () =>
    ask(CreditPurchaseOptionsAnswerSchema, 'GET /api/credits/purchase-options'),
  startCreditCheckout: (body: CreditCheckout) =>
    ask(PaymentPageSchema, 'POST /api/credits/checkout', { body }),
}
