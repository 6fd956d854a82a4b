import { useEffect } from 'react'
import { usePlivan } from '../store/plivan-store.ts'
import { followActivity } from './follow-activity.ts'

/** Follows the server's events while a user is signed in. Only the app's frame calls this. */
export function useActivity() {
  const userId = usePlivan(({ sessionStatus, session }) =>
    sessionStatus === 'signed-in' ? session?.user.id : undefined,
  )
  useEffect(() => (userId === undefined ? undefined : followActivity()), [userId])
  return { stream: usePlivan((state) => state.stream) }
}
