import type { MetaLoginRefusal } from '@plivan/contract/records/connections.ts'

/** One login at Meta, from its start in the application to its end in the browser. */
export interface MetaLogin {
  /** Part of the page's address, so that nobody else can guess it. */
  id: string
  organizationId: string
  /** The name of the person who started it. */
  person: string
  startedAt: string
  state: 'waiting' | 'done' | 'denied'
  missingPermissions: string[]
}

const LOGIN_LASTS_MS = 30 * 60_000

/** Why a login has no assets to choose from. Undefined when it has. */
export function refusalOf(
  { state, startedAt }: MetaLogin,
  now: number,
): MetaLoginRefusal | undefined {
  if (now - Date.parse(startedAt) > LOGIN_LASTS_MS) return { cause: 'failed', reason: 'expired' }
  return state === 'done' ? undefined : { cause: state }
}
