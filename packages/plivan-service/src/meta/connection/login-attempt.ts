import type { MetaLoginRefusal } from '@plivan/contract/records/connections.ts'

/** A login at Meta, which starts in the application and ends in the browser. */
export interface MetaLogin {
  /** Part of the page's address, so it must be impossible to guess. */
  id: string
  organizationId: string
  /** The name of the person who started the login. */
  person: string
  startedAt: string
  state: 'waiting' | 'done' | 'denied'
  missingPermissions: string[]
}

const LOGIN_LASTS_MS = 30 * 60_000

/** Returns why a login provides no assets to choose from, or undefined if it does. */
export function refusalOf(
  { state, startedAt }: MetaLogin,
  now: number,
): MetaLoginRefusal | undefined {
  if (now - Date.parse(startedAt) > LOGIN_LASTS_MS) return { cause: 'failed', reason: 'expired' }
  return state === 'done' ? undefined : { cause: state }
}
