import type { CreditPurchaseOptions } from '@plivan/contract/records/credits.ts'
import { formatMoney } from '../../lib/currency.ts'

export interface PurchaseRange {
  min: number
  max: number
  start: number
}

/**
 * Returns how many credits are missing. A balance that covers the need must be out of date, so the
 * whole need counts.
 */
export const missingCredits = (need: number | null, balance: number | null) =>
  need !== null && balance !== null && need > balance ? need - balance : need

/**
 * Returns the range of the slider. A need beyond its usual end widens it, but never past the limit.
 */
export function purchaseRange(
  options: CreditPurchaseOptions,
  need: number | null = null,
): PurchaseRange {
  const { min, max, start: usual } = options
  const limit = Math.max(min, options.limit)
  const wanted = need !== null && need > 0 ? stepUp(need, options) : usual
  const start = Math.min(Math.max(wanted, min), limit)
  return { min, max: Math.min(Math.max(max, start), limit), start }
}

/** Credits are sold in multiples of the amount that the price is for. */
export const purchaseStep = ({ price }: CreditPurchaseOptions) => price?.credits ?? 100

const stepUp = (need: number, options: CreditPurchaseOptions) =>
  Math.ceil(need / purchaseStep(options)) * purchaseStep(options)

/** The minimum distance between a tick and the ends of the slider, as a share of its length */
const TICK_ROOM = 0.08

export function purchaseTicks(range: PurchaseRange) {
  const { min, max } = range
  const ticks = new Set([min])
  for (let n = 1000; n < max; n += 1000) {
    const at = purchaseTickAt(n, range)
    if (n > min && at >= TICK_ROOM && at <= 1 - TICK_ROOM) ticks.add(n)
  }
  return [...ticks.add(max)]
}

export const purchaseTickAt = (n: number, { min, max }: PurchaseRange) =>
  max > min ? (n - min) / (max - min) : 0

/** Returns what the credits cost, or null if only the payment page knows. */
export const purchasePrice = (credits: number, { price }: CreditPurchaseOptions) =>
  price && formatMoney(Math.round((credits * price.cents) / price.credits), price.currency)
