import { create } from 'zustand'
import { setSessionContext } from '../analytics/track.ts'
import { createEventActions } from '../events/event-actions.ts'
import { forgetUnsent, onSignOut, onUserLeft, resetLocalState } from '../sign-out.ts'
import { forgetUsersExcept } from '../storage/user-keys.ts'
import { createBoardActions } from './board-actions.ts'
import { INITIAL_DATA, NO_ACCOUNT, type PlivanState } from './plivan-state.ts'
import { createRefreshes } from './refreshes.ts'
import { createSessionActions } from './session-actions.ts'
import { createTicketActions } from './ticket-actions.ts'

/** The page's main store: who is signed in, the board, and the tickets that pages opened. */
export const usePlivan = create<PlivanState>()((_set, _get, store) => {
  const refreshes = createRefreshes(store)
  return {
    ...INITIAL_DATA,
    ...createSessionActions(store),
    ...createBoardActions(store, refreshes),
    ...createTicketActions(store, refreshes),
    ...createEventActions(store, refreshes),
  }
})

// Unfinished answers are kept as long as other unsent text.
onSignOut(() => usePlivan.setState(({ walks }) => ({ ...NO_ACCOUNT, walks })))
onUserLeft(() => usePlivan.setState({ walks: {} }))

usePlivan.subscribe(({ session }, before) => {
  if (session !== before.session) setSessionContext(session)
})

let uninstall: (() => void) | undefined

/**
 * Removes the previous user's data whenever the signed-in user changes, no matter which code
 * replaced the session. The page calls this once, before it first asks for the session.
 */
export function installSignOutReset() {
  if (uninstall) return uninstall
  /** The id of the user whose session has expired. */
  let expected: string | undefined
  const unsubscribe = usePlivan.subscribe(({ session, sessionEnded }, { session: before }) => {
    if (before && before.user.id !== session?.user.id) {
      resetLocalState({ keepsUnsent: sessionEnded })
      expected = sessionEnded ? before.user.id : undefined
    }
    if (!session || expected === undefined) return
    const isOther = session.user.id !== expected
    // Cleared first, because `forgetUnsent` changes this store again.
    expected = undefined
    if (isOther) forgetUnsent()
  })
  uninstall = () => {
    unsubscribe()
    uninstall = undefined
  }
  return uninstall
}

// Also runs on page load, because the previous user may not have signed out.
usePlivan.subscribe(({ session }, before) => {
  if (session && session !== before.session) forgetUsersExcept(session.user.id)
})
