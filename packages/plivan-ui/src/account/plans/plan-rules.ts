import type { Platform, Session, Subscription } from '@plivan/contract/records/session.ts'
import type { OnboardingRecord } from '../gate/onboarding-record.ts'

const PAID_PLANS = ['creator', 'plivan', 'agency']

export const isPaidPlivanPlan = (plan: string | null | undefined) => PAID_PLANS.includes(plan ?? '')

/** A subscription with an overdue payment stays live until its grace period ends. */
function subscriptionIsLive(subscription: Subscription, now = Date.now()) {
  const { status, graceUntil } = subscription
  if (status === 'past_due') return graceUntil !== null && Date.parse(graceUntil) > now
  return status === 'active' || status === 'trialing'
}

/** When the server names no subscription, the plan alone decides. */
export const hasLivePlivanPlan = (
  plan: string | null | undefined,
  subscription: Subscription | null | undefined,
  now = Date.now(),
) =>
  isPaidPlivanPlan(plan) &&
  (subscription === undefined || (subscription !== null && subscriptionIsLive(subscription, now)))

export const hasLivePlan = (session: Session | null) =>
  session !== null && hasLivePlivanPlan(session.plan, session.subscription)

export const needsPaidPlan = (
  platform: Platform | null | undefined,
  plan: string | null | undefined,
  subscription: Subscription | null | undefined,
  now = Date.now(),
) => platform === 'ads' && !hasLivePlivanPlan(plan, subscription, now)

/** True for an account that may see everything but has to pay before it makes anything. */
export function lookingAround(
  session: Session | null,
  record: Pick<OnboardingRecord, 'lookAround'> | null,
  now = Date.now(),
) {
  if (!session) return false
  const { platform, plan, subscription } = session
  if (!needsPaidPlan(platform, plan, subscription, now)) return false
  return Boolean(subscription) || record?.lookAround === true
}
