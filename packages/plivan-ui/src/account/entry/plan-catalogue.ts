import type {
  BillingInterval,
  BillingVisible,
  PlanOffer,
} from '@plivan/contract/records/billing.ts'
import type { Credits } from '@plivan/contract/records/credits.ts'
import { formatMoney } from '../../lib/currency.ts'
import { monthDay } from '../../lib/dates.ts'
import { num } from '../../lib/figures.ts'
import { formatDate } from '../../lib/format-time.ts'
import { CREDITS_COPY } from '../credits/credits-copy.ts'
import { PLANS_COPY } from '../plans/plans-copy.ts'

/** The UI's names for the server's billing intervals `month` and `year`. */
export type Cycle = 'monthly' | 'yearly'

const PLAN_RANK: Readonly<Record<string, number>> = {
  none: 0,
  free: 0,
  small: 1,
  creator: 1,
  plivan: 2,
  agency: 3,
  enterprise: 4,
}

type MaybePlan = string | null | undefined

export const planRank = (id: MaybePlan) => PLAN_RANK[id ?? ''] ?? 0

export const cycleInterval = (cycle: Cycle): BillingInterval =>
  cycle === 'yearly' ? 'year' : 'month'
export const intervalCycle = (interval: BillingInterval | null): Cycle =>
  interval === 'year' ? 'yearly' : 'monthly'

export const planOffer = (id: MaybePlan, offers: readonly PlanOffer[]) =>
  (id && offers.find((offer) => offer.id === id)) || null

/** Derives a name for a plan that the catalogue does not list. */
export const planName = (id: string) => id.charAt(0).toUpperCase() + id.slice(1)

export const offerName = (id: string, offers: readonly PlanOffer[]) =>
  planOffer(id, offers)?.name ?? planName(id)

const wholeDollars = (cents: number) => Math.round(cents / 100)

export const perMonth = ({ monthlyCents, yearlyCents }: PlanOffer, cycle: Cycle) =>
  wholeDollars(cycle === 'yearly' ? yearlyCents : monthlyCents)

export const yearlyTotal = ({ yearlyCents }: PlanOffer) => wholeDollars(yearlyCents * 12)

/** The yearly saving in dollars, rounded down so that the page never overstates it. */
export const saveOf = ({ monthlyCents, yearlyCents }: PlanOffer) =>
  Math.max(0, Math.floor(((monthlyCents - yearlyCents) * 12) / 100))

export const bestSave = (offers: readonly PlanOffer[]) => Math.max(0, ...offers.map(saveOf))
export const yearlyOffered = (offers: readonly PlanOffer[]) => bestSave(offers) > 0
export const shownCycle = (cycle: Cycle, offers: readonly PlanOffer[]): Cycle =>
  yearlyOffered(offers) ? cycle : 'monthly'

export const isPaidPlan = ({ monthlyCents }: PlanOffer) => monthlyCents > 0

/** The next more expensive plan, by price rather than by rank. */
export function planAbove(current: MaybePlan, offers: readonly PlanOffer[]) {
  const floor = planOffer(current, offers)?.monthlyCents ?? 0
  const [next = null] = offers
    .filter(({ monthlyCents }) => monthlyCents > Math.max(0, floor))
    .sort((a, b) => a.monthlyCents - b.monthlyCents)
  return next
}

function planPrice(plan: string, billing: BillingVisible) {
  const own = billing.plan === plan ? billing.monthlyTotalCents : null
  const cents = own ?? planOffer(plan, billing.plans)?.monthlyCents
  return cents === undefined ? null : formatMoney(cents, billing.currency)
}

type Allowance = Pick<Credits, 'plan' | 'monthly'>

/** A plan's name and terms. Unknown terms are left out. */
export function planShown(plan: string, billing: BillingVisible | null, allowance: Allowance) {
  const offer = billing && planOffer(plan, billing.plans)
  const monthly = (allowance.plan === plan && allowance.monthly) || null
  const credits = offer ? offer.credits : monthly !== null && monthly > 0 ? monthly : null
  const price = billing && planPrice(plan, billing)
  const terms = [
    price !== null && PLANS_COPY.card.price(price),
    credits !== null && PLANS_COPY.card.credits(num(credits)),
  ].filter((part) => part !== false)
  return { name: offer?.name ?? planName(plan), credits, terms: terms.join(' · ') || null }
}

export function resetDay(resetsAt: string | null | undefined) {
  const time = Date.parse(resetsAt ?? '')
  return Number.isNaN(time) ? null : monthDay(new Date(time))
}

/** How much of this month's plan credits is left; null without a monthly allowance. */
export function planMonth(
  monthly: number | null,
  monthlyLeft: number | null,
  resetsAt: string | null,
) {
  if (monthly === null || monthlyLeft === null || monthly <= 0) return null
  const day = resetDay(resetsAt)
  const { planResets, planResetsSomeday } = CREDITS_COPY.plan
  return {
    left: Math.min(Math.max(monthlyLeft, 0), monthly),
    monthly,
    note: day === null ? planResetsSomeday(num(monthly)) : planResets(num(monthly), day),
  }
}

/**
 * The name of the plan that the account will change to. If the plan stays the same, only its
 * billing changes.
 */
export function nextPlanName(current: string, next: string, offers: readonly PlanOffer[]) {
  const name = offerName(next, offers)
  return next === current ? PLANS_COPY.byTheMonth(name) : name
}

export function scheduledLine({ plan, scheduledPlan, currentPeriodEnd, plans }: BillingVisible) {
  if (!scheduledPlan) return null
  const when = formatDate(currentPeriodEnd ?? '') || null
  return PLANS_COPY.card.movesTo(nextPlanName(plan, scheduledPlan, plans), when)
}

/** How often the subscription is billed, with the total if that is yearly. */
export function billedLine({ interval, monthlyTotalCents, currency }: BillingVisible) {
  if (interval === null || monthlyTotalCents === null) return null
  const { billedYearly, billedMonthly } = PLANS_COPY.card
  return interval === 'year'
    ? billedYearly(formatMoney(monthlyTotalCents * 12, currency))
    : billedMonthly
}
