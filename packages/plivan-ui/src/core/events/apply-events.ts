import type { PlivanEvent } from '@plivan/contract/events.ts'
import { changesBoard, isQuietEvent } from '@plivan/contract/quiet-events.ts'
import type { TicketExecution } from '@plivan/contract/records/execution.ts'
import { draftOf } from '../store/draft.ts'
import type { PlivanData } from '../store/plivan-state.ts'

/** Enough for notifications and open ticket histories. */
export const MAX_RECENT_EVENTS = 500

type Followed = Pick<PlivanData, 'tickets' | 'snapshots' | 'unread' | 'cursor' | 'recentEvents'>

/** Computes what new events change in the store, and which records must be read again. */
export function eventChanges(state: Followed, events: readonly PlivanEvent[]) {
  const tickets = draftOf(state.tickets)
  const snapshots = draftOf(state.snapshots)
  const unread = draftOf(state.unread)
  const reloads = new Map<string, { board: boolean }>()
  let { cursor } = state

  function progress(id: string, run: Partial<TicketExecution> | undefined) {
    if (!run) return
    const card = tickets.get(id)
    if (card) tickets.set(id, { ...card, execution: { ...card.execution, ...run } })
    const snapshot = snapshots.get(id)
    if (!snapshot) return
    const { ticket } = snapshot
    snapshots.set(id, {
      ...snapshot,
      ticket: { ...ticket, execution: { ...ticket.execution, ...run } },
    })
  }

  for (const event of events) {
    const { id, type, ticketId } = event
    cursor = Math.max(cursor, id)
    if (!ticketId) continue
    if (type === 'ticket.deleted') {
      for (const record of [tickets, snapshots, unread]) record.remove(ticketId)
      reloads.delete(ticketId)
      continue
    }
    if (type === 'execution.progress') progress(ticketId, progressOf(event))
    if (!isQuietEvent(type)) unread.set(ticketId, (unread.get(ticketId) ?? 0) + 1)
    reloads.set(ticketId, { board: reloads.get(ticketId)?.board || changesBoard(type) })
  }

  return {
    reloads,
    changes: {
      cursor,
      tickets: tickets.done(),
      snapshots: snapshots.done(),
      unread: unread.done(),
      recentEvents: [...state.recentEvents, ...events].slice(-MAX_RECENT_EVENTS),
    } satisfies Followed,
  }
}

function progressOf({ payload }: PlivanEvent): Partial<TicketExecution> | undefined {
  const { progress, step } = payload
  if (typeof progress !== 'string') return undefined
  return typeof step === 'string' && step ? { progress, step } : { progress }
}
