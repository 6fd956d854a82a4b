import { create } from 'zustand'
import { setAnalyticsSession } from '../analytics/track.ts'
import { createEventActions } from '../events/event-actions.ts'
import { onSignOut, resetAccountState } from '../sign-out.ts'
import { forgetUsersExcept } from '../storage/user-keys.ts'
import { createBoardActions } from './board-actions.ts'
import { INITIAL_DATA, NO_ACCOUNT, type PlivanState } from './plivan-state.ts'
import { createSessionActions } from './session-actions.ts'
import { createTicketActions } from './ticket-actions.ts'

/** The page's main store: who is signed in, the board, and the tickets that pages opened. */
export const usePlivan = create<PlivanState>()((_set, _get, store) => ({
  ...INITIAL_DATA,
  ...createSessionActions(store),
  ...createBoardActions(store),
  ...createTicketActions(store),
  ...createEventActions(store),
}))

onSignOut(() => usePlivan.setState(NO_ACCOUNT))

// A new user must find no data of the former one, whichever code replaced the session.
usePlivan.subscribe(({ session }, { session: before }) => {
  if (session === before) return
  setAnalyticsSession(session)
  if (before && before.user.id !== session?.user.id) resetAccountState()
})

// The start of the page runs this too, because a session may end while the window is closed.
usePlivan.subscribe(({ session, sessionStatus }, before) => {
  if (session === before.session && sessionStatus === before.sessionStatus) return
  if (sessionStatus === 'signed-in' || sessionStatus === 'signed-out') {
    forgetUsersExcept(session?.user.id)
  }
})
