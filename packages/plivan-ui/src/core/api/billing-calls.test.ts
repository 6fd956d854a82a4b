import type { BillingVisible } from '@plivan/contract/records/billing.ts'
import { expect, test } from 'vitest'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { api } from './api.ts'

const lost = refusal(0, 'UPSTREAM_UNAVAILABLE', 'No answer')

const CREATOR: BillingVisible = {
  visible: true,
  plan: 'creator',
  status: 'active',
  seats: { used: 1, limit: 3, included: 3, extra: 0 },
  renewsAt: '2026-02-01T00:00:00.000Z',
  cancelAtPeriodEnd: false,
  currentPeriodEnd: '2026-02-01T00:00:00.000Z',
  monthlyTotalCents: 2900,
  currency: 'usd',
  interval: 'month',
  periodTotalCents: 2900,
  scheduledPlan: null,
  scheduledInterval: null,
  plans: [],
  configured: true,
  selfServe: true,
  paymentMethods: [],
  manageUrl: 'https://pay.example/manage',
}

test.each([
  ['was made', { plan: 'agency' }, 'changed'],
  ['waits for the renewal', { scheduledPlan: 'agency', scheduledInterval: 'month' }, 'scheduled'],
  ['was made by the year', { plan: 'agency', interval: 'year' }, 'No answer'],
  ['was not made', {}, 'No answer'],
] as const)(
  'a plan change whose answer got lost is looked up: it %s',
  async (_, found, outcome) => {
    installServer((request) =>
      request.startsWith('POST') ? lost : answer({ ...CREATOR, ...found }),
    )
    const changed = api.billingPlan({ plan: 'agency', interval: 'month' }).then(({ kind }) => kind)
    await expect(changed.catch((error: Error) => error.message)).resolves.toBe(outcome)
  },
)
