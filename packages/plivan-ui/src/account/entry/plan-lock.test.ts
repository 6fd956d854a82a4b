import type { Session } from '@plivan/contract/records/session.ts'
import { expect, test } from 'vitest'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { sessionOf } from '../../testing/records.ts'
import { openOnboardingGate } from '../gate/gate-store.ts'
import { lockHolds } from './plan-lock.ts'

const fromNow = (seconds: number) => new Date(Date.now() + seconds * 1000).toISOString()
const pastDue = (graceUntil: string | null) => ({ status: 'past_due', graceUntil })

test.each<[string, Partial<Session>, boolean]>([
  ['a plan in its grace', { plan: 'plivan', subscription: pastDue(fromNow(5)) }, false],
  ['a plan whose grace is over', { plan: 'plivan', subscription: pastDue(fromNow(-1)) }, true],
  ['a plan without a grace', { plan: 'plivan', subscription: pastDue(null) }, true],
  ['a company', { platform: 'enterprise', plan: 'none', subscription: null }, false],
  ['no plan, before the start steps are done', { plan: 'free', subscription: null }, false],
])('the plan lock holds for %s: $2', (_, session, locked) => {
  const signedIn = sessionOf('ada', { platform: 'ads', ...session })
  usePlivan.setState({ session: signedIn, sessionStatus: 'signed-in' })
  expect(lockHolds('publish', 'ad_switch')).toBe(locked)
  expect(useUiStore.getState()).toMatchObject({
    plansOpen: locked,
    plansWhy: locked ? 'Pick a plan to publish your ads.' : null,
    plansLockReason: locked ? 'publish' : null,
  })
})

test('after the start steps, an account without a plan can only look around', () => {
  const session = sessionOf('ada', { platform: 'ads', plan: 'free', subscription: null })
  usePlivan.setState({ session, sessionStatus: 'signed-in' })
  openOnboardingGate()
  expect(lockHolds('ad')).toBe(true)
})
