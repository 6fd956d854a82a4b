import type { Session } from '@plivan/contract/records/session.ts'
import type { PlivanState } from '../../core/store/plivan-state.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'

/** Who uses the window, as far as the outside services learn of it. */
export interface Person {
  id: string
  /** The platform, the plan and the organisation, each only when known. */
  traits: Record<string, string>
}

/** Tells who is signed in, null for nobody, whenever that or what is known of them changes. */
export function followSession(tell: (person: Person | null) => void) {
  let told: string | undefined

  function sync({ sessionStatus, session }: PlivanState) {
    // In between nobody knows yet.
    if (sessionStatus !== 'signed-in' && sessionStatus !== 'signed-out') return
    const person = session && personOf(session)
    const key = JSON.stringify(person)
    if (key === told) return
    told = key
    tell(person)
  }

  sync(usePlivan.getState())
  return usePlivan.subscribe(sync)
}

function personOf({ user, platform, plan, organizationId }: Session): Person {
  const known = Object.entries({ platform, plan, org_id: organizationId })
  return {
    id: user.id,
    traits: Object.fromEntries(known.flatMap(([name, value]) => (value ? [[name, value]] : []))),
  }
}
