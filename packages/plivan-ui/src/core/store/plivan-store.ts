import { create } from 'zustand'
import { setAnalyticsSession } from '../analytics/track.ts'
import { createEventActions } from '../events/event-actions.ts'
import { onSignOut, resetAccountState } from '../sign-out.ts'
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

// Whoever replaces the session, nothing of the former user may stay behind.
usePlivan.subscribe(({ session }, { session: before }) => {
  if (session === before) return
  setAnalyticsSession(session)
  if (before && before.user.id !== session?.user.id) resetAccountState()
})
