import type { Session } from '@plivan/contract/records/session.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'

/** Takes over what settled the account's platform. The answer need not hold the new session. */
export async function adoptAnswer(session: Session | null | undefined) {
  if (session) usePlivan.setState({ session })
  else await usePlivan.getState().refreshSession()
}
