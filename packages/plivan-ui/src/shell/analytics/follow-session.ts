import type { Session } from '@plivan/contract/records/session.ts'
import type { PlivanState } from '../../core/store/plivan-state.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'

/** The signed-in person, as reported to the analytics services. */
export interface Person {
  id: string
  /** The platform, plan and organisation, if known. */
  traits: Record<string, string>
}

/** Calls `tell` with the signed-in person or null, immediately and after every change. */
export function followSession(tell: (person: Person | null) => void) {
  let told: string | undefined

  function syncAnalyticsSession({ sessionStatus, session }: PlivanState) {
    // During startup and sign-in, the person is not known yet.
    if (sessionStatus !== 'signed-in' && sessionStatus !== 'signed-out') return
    const person = session && personOf(session)
    const key = JSON.stringify(person)
    if (key === told) return
    told = key
    tell(person)
  }

  syncAnalyticsSession(usePlivan.getState())
  return usePlivan.subscribe(syncAnalyticsSession)
}

function personOf({ user, platform, plan, organizationId }: Session): Person {
  const known = Object.entries({ platform, plan, org_id: organizationId })
  return {
    id: user.id,
    traits: Object.fromEntries(known.flatMap(([name, value]) => (value ? [[name, value]] : []))),
  }
}
