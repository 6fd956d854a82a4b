import type { Billing, BillingVisible } from '@plivan/contract/records/billing.ts'
import { type Purchase, trackMetaPurchase } from '../../../core/analytics/meta-pixel.ts'
import { getAnalyticsConfig } from '../../../core/analytics/track.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { DEFAULT_CURRENCY, majorUnits } from '../../../lib/affixes.ts'
import { pause } from '../../../lib/pause.ts'
import { MINUTE } from '../../../lib/times.ts'
import { readBilling } from '../../entry/use-billing.ts'

const PURCHASE_WAIT_MS = 2 * MINUTE
const PURCHASE_POLL_MS = 3000
const TOLD_KEY = 'marketing-plivan:told-purchases'
/** How many reported purchases are remembered: enough for years of renewals. */
const TOLD_MAX = 50

/** A paid subscription with a known price per period. */
type PaidBilling = BillingVisible & { periodTotalCents: number }

let reporting = false

/** Reports a paid subscription once to the pixel of a web client. */
export function reportSubscriptionPurchase() {
  if (reporting || !getAnalyticsConfig().metaPixel.enabled) return
  reporting = true
  void report()
    .catch(() => {})
    .finally(() => {
      reporting = false
    })
}

async function report() {
  const billing = await awaitPaidSubscription()
  if (!billing) return
  const { session } = usePlivan.getState()
  const purchase = subscriptionPurchaseOf(billing, session?.organizationId)
  const told = reportedPurchases()
  if (told.includes(purchase.eventId)) return
  trackMetaPurchase(purchase)
  localStorage.setItem(TOLD_KEY, JSON.stringify([...told, purchase.eventId].slice(-TOLD_MAX)))
}

/** The same paid period has the same event id; a renewal or another plan is a new purchase. */
export function subscriptionPurchaseOf(billing: PaidBilling, organizationId?: string | null) {
  const { plan, interval, currentPeriodEnd, periodTotalCents } = billing
  const currency = (billing.currency || DEFAULT_CURRENCY).toUpperCase()
  const end = Math.floor(Date.parse(currentPeriodEnd ?? '') / 1000)
  const period = Number.isNaN(end) ? 'open' : end
  return {
    value: majorUnits(periodTotalCents, currency),
    currency,
    eventId: ['plivan-sub', organizationId || 'org', plan, interval ?? 'month', period].join('-'),
  } satisfies Purchase
}

/** Waits until the server knows of the payment. Resolves to null when that takes too long. */
async function awaitPaidSubscription() {
  const deadline = Date.now() + PURCHASE_WAIT_MS
  for (;;) {
    const billing = await readBilling()
    if (billing && isPaid(billing)) return billing
    if (Date.now() >= deadline) return null
    await pause(PURCHASE_POLL_MS)
  }
}

const isPaid = (billing: Billing): billing is PaidBilling =>
  billing.visible && billing.status === 'active' && Boolean(billing.periodTotalCents)

function reportedPurchases(): unknown[] {
  try {
    const told: unknown = JSON.parse(localStorage.getItem(TOLD_KEY) ?? '[]')
    return Array.isArray(told) ? told : []
  } catch {
    return []
  }
}
