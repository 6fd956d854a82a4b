import type { PlivanEvent } from '@plivan/contract/events.ts'
import type { BrandProfile } from '@plivan/contract/records/brand.ts'
import type { Session } from '@plivan/contract/records/session.ts'
import type { Json } from '@plivan/contract/records/shared.ts'
import type { TicketSnapshot, TicketSummary } from '@plivan/contract/records/ticket.ts'
import type { BoardFilter } from '../api/ticket-calls.ts'

export type ById<Value> = Readonly<Record<string, Value>>

export type SessionStatus = 'booting' | 'signing-in' | 'signed-in' | 'signed-out' | 'error'

/** How far the operator is with a question of several parts. */
export interface QuestionWalk {
  /** The question's message; empty for no walk. */
  questionId: string
  answers: ById<Json>
  done: string[]
}

/** What belongs to the signed-in account and must not outlive it. */
export interface AccountData {
  /** The board: one card a ticket. */
  tickets: ById<TicketSummary>
  /** A read of the board has succeeded since the sign-in. */
  boardLoaded: boolean
  boardFilter: BoardFilter
  boardError: string | null
  /** Whole tickets, only of those that a page opened. */
  snapshots: ById<TicketSnapshot>
  unread: ById<number>
  /** The latest events, oldest first. */
  recentEvents: readonly PlivanEvent[]
  stream: 'closed' | 'connecting' | 'open'
  brand: BrandProfile | null
  /** The brand was read, whether or not there is one. */
  brandLoaded: boolean
  brandNoteDismissed: boolean
  walks: ById<QuestionWalk>
}

export interface PlivanData extends AccountData {
  session: Session | null
  sessionStatus: SessionStatus
  /** Shown by the sign-in window and the error screen. */
  sessionError: string | null
  /** The session was ended from outside, which the operator has yet to be told. */
  sessionEnded: boolean
  /** The page knows everything up to this event. */
  cursor: number
  /** Counts the times that events were missed; whoever holds data of the server reads it again. */
  resyncs: number
}

export interface SessionActions {
  /** Asks the server who is signed in. */
  boot: () => Promise<void>
  refreshSession: () => Promise<void>
  /** Signs in through the system browser. */
  signIn: () => Promise<void>
  cancelSignIn: () => Promise<void>
  signOut: () => Promise<void>
  /** For a session that ended without the operator's doing. */
  endSession: (cause: 'desktop_main' | 'stream_session_ended') => void
  clearSessionEnded: () => void
}

export interface BoardActions {
  /** Never fails; `boardError` says what went wrong. */
  loadBoard: (filter?: BoardFilter) => Promise<void>
  loadBrand: () => Promise<void>
  dismissBrandNote: () => void
}

export interface TicketActions {
  /** Null when the ticket is gone. */
  loadTicket: (id: string) => Promise<TicketSnapshot | null>
  /** Keeps an answered ticket, unless a newer one is held. */
  setSnapshot: (snapshot: TicketSnapshot) => void
  updateSnapshot: (id: string, change: (snapshot: TicketSnapshot) => TicketSnapshot) => void
  upsertTicket: (card: TicketSummary) => void
  removeTicket: (id: string) => void
  markRead: (id: string) => Promise<void>
  setWalk: (ticketId: string, walk: QuestionWalk) => void
}

export interface EventActions {
  applyEvents: (events: readonly PlivanEvent[]) => void
  /** Reads everything again that missed events may have changed. */
  resync: () => Promise<void>
  setStream: (stream: AccountData['stream']) => void
}

export type PlivanState = PlivanData & SessionActions & BoardActions & TicketActions & EventActions

/** What the groups of actions work on. */
export interface PlivanStore {
  getState: () => PlivanState
  setState: (change: Partial<PlivanData> | ((state: PlivanState) => Partial<PlivanData>)) => void
}

export const NO_ACCOUNT: AccountData = {
  tickets: {},
  boardLoaded: false,
  boardFilter: {},
  boardError: null,
  snapshots: {},
  unread: {},
  recentEvents: [],
  stream: 'closed',
  brand: null,
  brandLoaded: false,
  brandNoteDismissed: false,
  walks: {},
}

export const INITIAL_DATA: PlivanData = {
  ...NO_ACCOUNT,
  session: null,
  sessionStatus: 'booting',
  sessionError: null,
  sessionEnded: false,
  cursor: 0,
  resyncs: 0,
}
