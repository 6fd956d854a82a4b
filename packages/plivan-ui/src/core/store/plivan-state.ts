import type { ErrorCode } from '@plivan/contract/error-codes.ts'
import type { PlivanEvent } from '@plivan/contract/events.ts'
import type { BrandProfile } from '@plivan/contract/records/brand.ts'
import type { Session } from '@plivan/contract/records/session.ts'
import type { TicketSnapshot, TicketSummary } from '@plivan/contract/records/ticket.ts'
import type { BoardFilter } from '../api/ticket-calls.ts'
import type { QuestionWalk } from './question-walk.ts'

export type ById<Value> = Readonly<Record<string, Value>>

export type SessionStatus = 'booting' | 'signing-in' | 'signed-in' | 'signed-out' | 'error'

/** The data of the signed-in account. A sign-out clears it. */
export interface AccountData {
  /** The cards of the board, by ticket id. */
  tickets: ById<TicketSummary>
  /** True after the first read of the board since the sign-in. */
  boardLoaded: boolean
  boardFilter: BoardFilter
  boardError: string | null
  boardErrorCode?: ErrorCode | undefined
  /** The full tickets that pages have opened. */
  snapshots: ById<TicketSnapshot>
  unread: ById<number>
  /** The latest events, oldest first. */
  recentEvents: readonly PlivanEvent[]
  stream: 'closed' | 'connecting' | 'open'
  brand: BrandProfile | null
  /** True once the read of the brand has ended, even if it failed. `brand` may still be null. */
  brandLoaded: boolean
  brandNoteDismissed: boolean
  walks: ById<QuestionWalk>
}

export interface PlivanData extends AccountData {
  session: Session | null
  sessionStatus: SessionStatus
  /** Shown in the sign-in window and on the error screen. */
  sessionError: string | null
  /** The address of the running sign-in's browser page. */
  signInPage: string | null
  /** True if the server ended the session and the operator has not been told yet. */
  sessionEnded: boolean
  /** The id of the last event that the page has received. */
  cursor: number
  /** Incremented after missed events, so that stores read their server data again. */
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
  /** Handles a session that ended without a sign-out. */
  endSession: (cause: 'desktop_main' | 'stream_session_ended') => void
  clearSessionEnded: () => void
}

export interface BoardActions {
  /** Never throws. Sets `boardError` on failure. */
  loadBoard: (filter?: BoardFilter) => Promise<void>
  loadBrand: () => Promise<void>
  dismissBrandNote: () => void
}

export interface TicketActions {
  /** Reads the full ticket. Returns null if it was deleted. */
  loadTicket: (id: string) => Promise<TicketSnapshot | null>
  /** Reads a ticket unless `snapshots` holds it. Callers share the request. Never throws. */
  readTicketOnce: (id: string) => Promise<void>
  /** Stores the ticket, unless the store holds a newer copy. */
  setSnapshot: (snapshot: TicketSnapshot) => void
  updateSnapshot: (id: string, change: (snapshot: TicketSnapshot) => TicketSnapshot) => void
  upsertTicket: (card: TicketSummary) => void
  removeTicket: (id: string) => void
  markRead: (id: string) => Promise<void>
  setWalk: (ticketId: string, walk: QuestionWalk) => void
}

export interface EventActions {
  applyEvents: (events: readonly PlivanEvent[]) => void
  /** Reloads everything that missed events may have changed, such as the board. */
  resync: () => Promise<void>
  setStream: (stream: AccountData['stream']) => void
}

export type PlivanState = PlivanData & SessionActions & BoardActions & TicketActions & EventActions

/** The part of the store that the action creators use. */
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
  signInPage: null,
  sessionEnded: false,
  cursor: 0,
  resyncs: 0,
}
