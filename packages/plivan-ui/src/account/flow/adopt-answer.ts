import type { Session } from '@plivan/contract/records/session.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'

/** Updates the session from an answer, or reads it again if the answer does not contain it. */
export async function adoptAnswer(session: Session | null | undefined) {
  if (session) usePlivan.setState({ session })
  else await usePlivan.getState().refreshSession()
}
