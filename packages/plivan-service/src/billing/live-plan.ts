import type { Organization } from '../accounts/account.ts'
import { refuse } from '../http/refuse.ts'

export function planIsLive({ platform, plan, subscription }: Organization, now: number) {
  if (platform === 'enterprise') return true
  if (!plan || plan === 'free') return false
  if (subscription?.status === 'past_due') return Date.parse(subscription.graceUntil ?? '') > now
  return subscription?.status === 'active' || subscription?.status === 'trialing'
}

/** Refuses a call without a live plan. Called before anything that spends credits or publishes. */
export function expectLivePlan(organization: Organization, now: number) {
  if (!planIsLive(organization, now)) refuse('PLAN_REQUIRED', 'Pick a plan to go on.')
}
