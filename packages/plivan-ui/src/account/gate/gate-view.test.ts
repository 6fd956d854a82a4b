import { expect, test } from 'vitest'
import { sessionOf } from '../../testing/records.ts'
import { type GateInput, gateView } from './gate-view.ts'
import { onboardingOf } from './onboarding-record.ts'

const NOW = Date.parse('2026-03-02T10:00:00Z')
const ready = (stored: Record<string, string | boolean> | null) =>
  ({ record: onboardingOf(stored), status: 'ready' }) as const

const NEW = sessionOf('ada', { platform: null })
const FREE = sessionOf('ada', { platform: 'ads', plan: 'free', subscription: null })
const PAYING = sessionOf('ada', {
  platform: 'ads',
  plan: 'plivan',
  subscription: { status: 'active', graceUntil: null },
})
const LAPSED = sessionOf('ada', {
  platform: 'ads',
  plan: 'free',
  subscription: { status: 'canceled', graceUntil: null },
})
const COMPANY = sessionOf('ada', { platform: 'enterprise' })
const STARTED = ready({ who: 'me', what: 'home' })
const FINISHED = ready({ who: 'me', finishedAt: '2026-03-01T09:00:00Z' })
const LOOKING = ready({ finishedAt: '2026-03-01T09:00:00Z', lookAround: true })
const UNREAD = { record: null, status: 'error' } as const

/** Describes the view in the short form used by the table below. */
function shown(input: Partial<GateInput>) {
  const view = gateView({
    status: 'signed-in',
    signedOutHere: false,
    path: '/',
    query: '',
    locationState: null,
    pending: false,
    finishedHere: false,
    session: PAYING,
    onboarding: ready(null),
    now: NOW,
    ...input,
  })
  if (view.show === 'redirect') return `to ${view.to}`
  if (view.show !== 'window') return view.show
  const { windowKey, step } = view.window
  return step ? `${windowKey} ${step}` : windowKey
}

test.each<[string, Partial<GateInput>, string]>([
  ['a server that does not answer', { status: 'error', session: null }, 'unreachable'],
  ['nobody signed in', { status: 'signed-out', session: null }, 'sign-in'],
  [
    'a sign-out in this window',
    { status: 'signed-out', session: null, signedOutHere: true },
    'log-in',
  ],
  [
    'a reset link without its token',
    { status: 'signed-out', session: null, path: '/reset-password' },
    'log-in forgot',
  ],
  ['a reset link', { path: '/reset-password', query: '?t=abc' }, 'log-in reset'],

  ['an account that nobody answered for', { session: NEW, path: '/plans' }, 'start you'],
  [
    'its record still on the way',
    { session: NEW, onboarding: { record: null, status: 'loading' } },
    'booting',
  ],
  ['a new account', { session: FREE, pending: true }, 'start you'],
  ['half the answers', { session: FREE, onboarding: STARTED, query: '?a=b' }, 'to /start/link?a=b'],
  [
    'half the answers, a step back',
    { session: FREE, onboarding: STARTED, path: '/start/what' },
    'start what',
  ],
  ['an account made elsewhere', { session: FREE, path: '/welcome' }, 'start you'],

  ['an unread record of who pays', { onboarding: UNREAD }, 'application'],
  ['an unread record of a company', { session: COMPANY, onboarding: UNREAD }, 'application'],
  ['an unread record of who looks around', { session: FREE, onboarding: UNREAD }, 'unread'],
  ['an unread record of a new account', { pending: true, onboarding: UNREAD }, 'unread'],

  [
    'no plan yet',
    { session: FREE, onboarding: FINISHED, path: '/settings', query: '?a' },
    'to /plans?a',
  ],
  ['no plan yet, at the plans', { session: FREE, onboarding: FINISHED, path: '/plans' }, 'plan'],
  ['looking around', { session: FREE, onboarding: LOOKING }, 'application'],
  ['a plan that ran out', { session: LAPSED, onboarding: FINISHED }, 'application'],
  [
    'the last step done in this window',
    { session: FREE, finishedHere: true, onboarding: STARTED },
    'application',
  ],
  [
    'the last step done, at its address',
    { finishedHere: true, path: '/start/link' },
    'to /generate',
  ],
  ['an old welcome', { onboarding: FINISHED, path: '/welcome' }, 'to /generate'],
  [
    'a log-in that is over',
    { path: '/login', locationState: { from: '/data?a=b' } },
    'to /data?a=b',
  ],
])('for %s the window shows $2', (_, input, view) => {
  expect(shown(input)).toBe(view)
})

test('a grace period ends even if the session stays the same', () => {
  const session = sessionOf('ada', {
    platform: 'ads',
    plan: 'plivan',
    subscription: { status: 'past_due', graceUntil: '2026-03-02T10:02:00Z' },
  })
  const onboarding = UNREAD
  expect(shown({ session, onboarding })).toBe('application')
  expect(shown({ session, onboarding, now: NOW + 121_000 })).toBe('unread')
})
