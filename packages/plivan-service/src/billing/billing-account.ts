import type { BillingInterval, PaymentMethod } from '@plivan/contract/records/billing.ts'
import { membersOf, type Organization } from '../accounts/account.ts'
import type { Step } from '../store/steps.ts'
import type { Change, Store } from '../store/store.ts'
import { COMPANY_CREDITS, planNamed } from './catalogue.ts'
import { creditsOf, enterCredits } from './credits.ts'

/** How an organisation pays. The id is that of the organisation. */
export interface BillingAccount {
  id: string
  /** The card belongs to a person and is charged only while that person owns the shop. */
  card: (PaymentMethod & { declines: boolean; holderId?: string }) | null
  running: RunningPlan | null
  invoices: { title: string; cents: number; at: string }[]
}

export interface PlanChoice {
  plan: string
  interval: BillingInterval
  /** Fixed while the plan runs, even if the catalogue changes. */
  monthCents: number
}

interface RunningPlan extends PlanChoice {
  /** When the first period began. Earlier versions did not store it. */
  since?: string
  periodEnd: string
  /** Months until the period ends, including the current one. Credits are granted each month. */
  monthsLeft: number
  cancelAtPeriodEnd: boolean
  /** The plan that takes over when the period ends. */
  next: PlanChoice | null
}

const DAY_MS = 24 * 60 * 60_000
const MONTH_MS = (365.25 / 12) * DAY_MS
const GRACE_MS = 7 * DAY_MS
const MONTHS = { month: 1, year: 12 }

export const periodCents = ({ monthCents, interval }: PlanChoice) => monthCents * MONTHS[interval]

export const ownerOf = (store: Store, organizationId: string) =>
  membersOf(store, organizationId).find(({ ownsOrganization }) => ownsOrganization)

export function billingOf(store: Store, organizationId: string): BillingAccount {
  const held = store.get('billingAccounts', organizationId)
  if (!held) return { id: organizationId, card: null, running: null, invoices: [] }
  const owner = ownerOf(store, organizationId)
  if (!held.card || !owner) return { ...held, card: null }
  // Earlier versions did not store the holder, but only the owner could save a card.
  const { holderId = owner.id } = held.card
  return { ...held, card: holderId === owner.id ? { ...held.card, holderId } : null }
}

interface Payer {
  organization: Organization
  billing: BillingAccount
}

/** Starts a paid period and grants the plan's credits. */
export function beginPeriod(
  store: Store,
  change: Change,
  { organization, billing }: Payer,
  choice: PlanChoice,
  at = change.at,
  since = at,
) {
  const { plan, interval, monthCents } = choice
  const months = MONTHS[interval]
  // Counting from the first day keeps a plan that began on the 31st from drifting to the 28th.
  const passed = Math.round((Date.parse(at) - Date.parse(since)) / MONTH_MS)
  const name = planNamed(plan)?.name ?? plan
  const running = {
    plan,
    interval,
    monthCents,
    since,
    periodEnd: addMonths(since, passed + months),
    monthsLeft: months,
    cancelAtPeriodEnd: false,
    next: null,
  }
  const invoice = { title: `${name}, one ${interval}`, cents: periodCents(choice), at }
  const invoices = [invoice, ...billing.invoices]
  change.put('billingAccounts', { ...billing, running, invoices }, at)
  const subscription = { status: 'active', graceUntil: null }
  change.put('organizations', { ...organization, plan, subscription })
  grantMonth(change, organization.id, plan, at)
  wait(change, 'billing-month', organization.id, addMonths(since, passed + 1))
  // Cancels payment pages that are still open, so that they cannot sell a second plan.
  for (const checkout of store.all('checkouts')) {
    const isOpen = checkout.organizationId === organization.id && checkout.state === 'open'
    if (isOpen && checkout.buys.kind === 'plan') {
      change.put('checkouts', { ...checkout, state: 'cancelled' })
    }
  }
}

/** The running plan's credits that are paid for but not yet granted or spent. */
export function restOfPlan(store: Store, { id, subscription }: Organization) {
  const { running } = billingOf(store, id)
  if (!running || subscription?.status !== 'active') return undefined
  const { name = running.plan, credits = 0 } = planNamed(running.plan) ?? {}
  const toCome = (running.monthsLeft - 1) * credits
  return { name, toCome, all: creditsOf(store, id).monthlyLeft + toCome }
}

/** Grants the next month's credits, or renews or ends the plan when its period is over. */
export function endMonth(store: Store, change: Change, { subject, dueAt }: Step) {
  const organization = store.get('organizations', subject)
  const billing = billingOf(store, subject)
  const { running, card } = billing
  if (!organization) return
  if (!running) {
    if (organization.platform === 'enterprise') beginCompanyMonth(change, subject, dueAt)
    return
  }

  const monthsLeft = running.monthsLeft - 1
  if (monthsLeft > 0) {
    change.put('billingAccounts', { ...billing, running: { ...running, monthsLeft } })
    grantMonth(change, subject, running.plan, dueAt)
    // Counting from the end keeps months that begin on the 31st from drifting to the 28th.
    wait(change, 'billing-month', subject, addMonths(running.periodEnd, 1 - monthsLeft))
  } else if (running.cancelAtPeriodEnd) {
    endPlan(change, { organization, billing }, 'canceled')
  } else if (!canPay(card)) {
    const graceUntil = new Date(Date.parse(dueAt) + GRACE_MS).toISOString()
    const subscription = { status: 'past_due', graceUntil }
    change.put('organizations', { ...organization, subscription })
    wait(change, 'billing-grace', subject, graceUntil)
  } else {
    const payer = { organization, billing }
    beginPeriod(store, change, payer, nextChoice(running), dueAt, running.since)
  }
}

const canPay = (card: BillingAccount['card']) => card !== null && !card.declines

/** Returns the plan that the next payment is for. */
export const nextChoice = (running: RunningPlan): PlanChoice => running.next ?? running

/** Ends the plan if its payment is still missing after the grace period. */
export function endGrace(store: Store, change: Change, { subject }: Step) {
  const organization = store.get('organizations', subject)
  if (organization?.subscription?.status !== 'past_due') return
  const billing = billingOf(store, subject)
  const { running, card } = billing
  // A purchase of credits may have saved another card since the payment failed.
  if (running && canPay(card))
    beginPeriod(store, change, { organization, billing }, nextChoice(running))
  else endPlan(change, { organization, billing }, 'unpaid')
}

function endPlan(change: Change, { organization, billing }: Payer, status: string) {
  const subscription = { status, graceUntil: null }
  change.put('organizations', { ...organization, plan: 'free', subscription })
  // An unpaid plan is kept, so that a late payment can restart it.
  if (status === 'canceled') change.put('billingAccounts', { ...billing, running: null })
  const organizationId = organization.id
  enterCredits(change, { organizationId, kind: 'plan', title: 'The plan ended', amount: 0 })
}

function grantMonth(change: Change, organizationId: string, plan: string, at: string) {
  const { name = plan, credits = 0 } = planNamed(plan) ?? {}
  const title = `${name}, credits of the month`
  enterCredits(change, { organizationId, kind: 'plan', title, amount: credits }, at)
}

/**
 * Grants a company's monthly credits. Company plans are agreed on individually and paid for
 * elsewhere.
 */
export function beginCompanyMonth(change: Change, organizationId: string, at: string) {
  const month = { kind: 'plan', title: 'Credits of the month', amount: COMPANY_CREDITS } as const
  enterCredits(change, { ...month, organizationId }, at)
  wait(change, 'billing-month', organizationId, addMonths(at, 1))
}

/** Each organisation has at most one billing step, so a new step replaces the old one. */
const waitId = (organizationId: string) => `billing-${organizationId}`

const wait = (change: Change, kind: string, subject: string, dueAt: string) =>
  change.put('steps', { id: waitId(subject), kind, subject, dueAt })

/** When the plan grants credits next, or null if the plan changes or ends first. */
export function nextGrantAt(store: Store, organizationId: string) {
  const step = store.get('steps', waitId(organizationId))
  const { running } = billingOf(store, organizationId)
  if (step?.kind !== 'billing-month') return null
  const changes = running !== null && (running.cancelAtPeriodEnd || running.next !== null)
  return changes && running.monthsLeft === 1 ? null : step.dueAt
}

/** Returns the same day of a later month, or that month's last day if it is shorter. */
export function addMonths(iso: string, months: number) {
  const date = new Date(iso)
  const day = date.getUTCDate()
  date.setUTCDate(1)
  date.setUTCMonth(date.getUTCMonth() + months)
  const lastDay = new Date(Date.UTC(date.getUTCFullYear(), date.getUTCMonth() + 1, 0)).getUTCDate()
  date.setUTCDate(Math.min(day, lastDay))
  return date.toISOString()
}
