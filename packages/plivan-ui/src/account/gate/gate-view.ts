import type { Session } from '@plivan/contract/records/session.ts'
import { returnAddressOf } from '../../core/page-addresses.ts'
import { ROUTES } from '../../core/routes.ts'
import type { StateSlot } from '../../core/slots/state-slot.ts'
import type { SessionStatus } from '../../core/store/plivan-state.ts'
import { lookingAround, needsPaidPlan } from '../plans/plan-rules.ts'
import type { OnboardingRecord } from './onboarding-record.ts'
import { startSegmentOf, startStepFor, segmentFor } from './start-address.ts'

/** The sign-in window. A different key resets it; the same key keeps what was typed. */
export interface GateWindow {
  windowKey: 'start' | 'log-in' | 'sign-in' | 'plan'
  step?: 'forgot' | 'reset' | 'you' | 'what' | 'link'
  resetToken?: string
  resetEmail?: string | null
  /** The operator has just signed out here and is being redirected. */
  leaving?: boolean
}

export type GateView =
  | { show: 'booting' | 'unreachable' | 'unread' | 'application' }
  | { show: 'window'; window: GateWindow }
  | { show: 'redirect'; to: string; state?: unknown }

export interface GateInput {
  status: SessionStatus
  signedOutHere: boolean
  path: string
  /** Includes the "?", or is empty. */
  query: string
  /** The state that the router keeps with the address. */
  locationState: unknown
  pending: boolean
  finishedHere: boolean
  session: Session | null
  onboarding: { record: OnboardingRecord | null; status: StateSlot['status'] }
  now: number
}

/** Decides what the window shows. */
export function gateView(input: GateInput): GateView {
  const { status, path, query, session, signedOutHere } = input
  if (status === 'booting') return { show: 'booting' }
  if (status === 'error') return { show: 'unreachable' }
  const logIn = logInWindow(path, query)
  if (status !== 'signed-in' || !session) {
    return inWindow(
      logIn ?? (signedOutHere ? { windowKey: 'log-in', leaving: true } : { windowKey: 'sign-in' }),
    )
  }
  if (logIn?.resetToken && !input.pending) return inWindow(logIn)
  return signedInView(input, session)
}

function signedInView(input: GateInput, session: Session): GateView {
  const { path, query, pending, finishedHere, onboarding, now } = input
  const { record, status } = onboarding
  const { platform = null, plan, subscription } = session
  const paid = platform !== null && !needsPaidPlan(platform, plan, subscription, now)

  if (!finishedHere) {
    if (status === 'idle' || status === 'loading') return { show: 'booting' }
    // A start step would overwrite a record that could not be read.
    if (status === 'error')
      return paid && !pending ? arrivedView(input, session) : { show: 'unread' }
    if (platform === null) return inWindow({ windowKey: 'start', step: 'you' })

    const unfinished = record?.finishedAt === null
    const neverStarted = !record && !paid && !subscription
    const start = inWindow({ windowKey: 'start', step: startStepFor(path, record) })
    if (pending || (path === ROUTES.welcome && (!record || unfinished))) return start
    if (unfinished || neverStarted) {
      if (startSegmentOf(path)) return start
      return { show: 'redirect', to: ROUTES.startStep(segmentFor(record)) + query }
    }
    if (!paid && !lookingAround(session, record, now)) {
      if (path === ROUTES.plans) return inWindow({ windowKey: 'plan' })
      return { show: 'redirect', to: ROUTES.plans + query }
    }
  }
  return arrivedView(input, session)
}

/** Redirects a signed-in operator who opens a sign-in address. */
function arrivedView({ path, locationState }: GateInput, { user }: Session): GateView {
  if (path === ROUTES.welcome || startSegmentOf(path)) {
    return { show: 'redirect', to: ROUTES.tasks }
  }
  if (logInWindow(path, '')) {
    return { show: 'redirect', ...(returnAddressOf(locationState, user.id) ?? { to: ROUTES.home }) }
  }
  return { show: 'application' }
}

const inWindow = (window: GateWindow): GateView => ({ show: 'window', window })

/** The log-in window that an address asks for. */
function logInWindow(path: string, query: string): GateWindow | null {
  if (path === ROUTES.login) return { windowKey: 'log-in' }
  if (path === ROUTES.forgotPassword) return { windowKey: 'log-in', step: 'forgot' }
  if (path !== ROUTES.resetPassword) return null
  const keys = new URLSearchParams(query)
  const resetToken = keys.get('t')
  if (!resetToken) return { windowKey: 'log-in', step: 'forgot' }
  return { windowKey: 'log-in', step: 'reset', resetToken, resetEmail: keys.get('e') }
}
